import { filings } from '../../local-service/shared/filings';
import { press, see, signIn, store, type } from './phone';

test('a worker amends what he has filed', async () => {
  await signIn('nation');
  await press('Menu');
  await press('KXNF');
  await press('Edit');
  await type("Guardian's Middle name", 'Nath');
  await type('Contact number*', '98', '00');
  await press('Next');
  await press('Next');
  await type('Comments(optional) :', 'Met him near the water tank');
  await press('Submit');
  await see('KXNF details updated successfully');
  const newest = filings(store).reduce((one, other) => (other.at > one.at ? other : one));
  expect(newest.form).toMatchObject({
    guardianMName: 'Nath',
    contactNumber: '5798987702',
    comments: 'Met him near the water tank',
  });
});
