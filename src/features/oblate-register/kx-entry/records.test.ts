import { validate } from '@/common/rules';

import { addressRules as countries } from '../../../../local-service/places';
import { rulesFor, type KXEntryRecord } from './records';

const page = { uri: 'file:///page.jpg', name: 'page.jpg', type: 'image/jpg' };

test.each<[KXEntryRecord, keyof KXEntryRecord, string | undefined]>([
  [{ varna: 'Others' }, 'otherVarnaName', 'Please specify the varna.'],
  [{ varna: 'Bipra' }, 'otherVarnaName', undefined],
  [{ devoteeFirstName: '  ' }, 'devoteeFirstName', 'First name is required.'],
  [{ presCountry: 'NEPAL' }, 'presPincode', undefined],
  [{ permPincode: '7111' }, 'permPincode', 'PIN Code is incomplete'],
  [{ permPincode: '711101' }, 'permState', 'State is required'],
  [{ permAddrs: '123456789' }, 'permAddrs', 'Address must be at least 10 characters.'],
  [{ permAddrs: '1234567890' }, 'permAddrs', undefined],
  [{}, 'kxFrontPage', undefined],
  [{ SLNo: '400403' }, 'kxFrontPage', 'KX front page is required.'],
  [{ SLNo: '400403', kxFrontPage: page }, 'kxFrontPage', undefined],
  [{}, 'workerSign', undefined],
])('a paper form with %j has the right error, or none, for %s', (record, field, message) => {
  expect(validate(record, rulesFor('offline', countries))[field]).toBe(message);
});
