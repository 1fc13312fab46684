import { samples } from '../../local-service/registry';
import { findMember } from '../../local-service/shared/members';
import { closeKeyboard, press, see, signIn, store, type } from './phone';

test('a reviewer corrects an address, closes the keyboard by its own key, and decides', async () => {
  await signIn('nation');
  await press('Menu');
  await press('Review Data');
  await press('Search by serial no.');
  await type('Search by Sl. No', String(samples.updatedByAnother));
  await press('Search');
  await press('Manage');
  await type('House No./Street/Village', 'near water tank', 'KRISHNAGAR');
  await closeKeyboard();
  await press('Check');
  await press('Yes, check');
  await see('Record checked successfully');
  expect(findMember(store, samples.updatedByAnother)).toMatchObject({
    permanentAddressLine1: '12, STATION ROAD, near water tank',
  });
});
