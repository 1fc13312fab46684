import { filings } from '../../local-service/shared/filings';
import { press, see, signIn, store, type } from './phone';

test('a worker amends what he has filed last', async () => {
  const filing = filings(store).reduce((one, other) => (other.at > one.at ? other : one));
  filing.form.contactNumber = '9112003456';
  await signIn('nation');
  await press('Menu');
  await press('KXNF');
  await press('Edit');
  // An iPhone's keyboard writes this apostrophe.
  await type("Guardian's Middle name", 'D’Souza');
  await type('Contact number*', '98', '00');
  // With two more digits, the "91" at the beginning isn't taken for the country's code.
  await type('Contact number*', '77', '');
  await type("Dikshyarthi's Last name", 'De');
  await press('Next');
  await press('Next');
  await type('Comments(optional) :', 'Met him near the water tank');
  await press('Submit');
  await see('KXNF details updated successfully');
  expect(filing.form).toMatchObject({
    dikshyarthiLName: 'De',
    guardianMName: "D'Souza",
    contactNumber: '9112983456',
    comments: 'Met him near the water tank',
  });
});
