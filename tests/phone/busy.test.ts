import { bankAccounts, workerAccounts } from '../../local-service/features/worker-account';
import { filings } from '../../local-service/shared/filings';
import { leave, press, says, see, signIn, store, type } from './phone';

test('a form on a busy phone is sent with the last key, even if that comes together with the press', async () => {
  const filing = filings(store).reduce((one, other) => (other.at > one.at ? other : one));
  const accounts = workerAccounts(store).filter(({ kind }) => kind === 'ritwiki');
  for (const account of accounts) account.balance = 2000;
  await signIn('nation');
  await press('Menu');
  await press('Ritwiki Account');
  await press('Withdraw funds');
  await type('Amount', '150');
  await press('Request to withdraw ₹150', '0');
  await see('Your request has been submitted');
  expect(accounts.map(({ balance }) => balance)).toContain(500);

  await press('Menu');
  await press('KXNF');
  await press('Edit');
  await press('Next');
  await press('Next');
  await type('Comments(optional) :', 'Lives near the ');
  await press('Submit', 'tank');
  await see('KXNF details updated successfully');
  expect(filing.form.comments).toBe('Lives near the tank');
});

test('a field that is left together with the last key is checked with that key included', async () => {
  bankAccounts(store).length = 0;
  await press('Track now');
  await press('Menu');
  await press('Ritwiki Account');
  await press('Add bank details');
  await type('Account Number*', '12345678');
  await leave('9');
  await see('Account Number*: 123456789');
  expect(says('Invalid account number')).toBe(false);
});
