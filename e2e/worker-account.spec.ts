import type { Page } from '@playwright/test';

import { bankAccounts, workerAccounts } from '../local-service/features/worker-account';
import type { Service } from '../local-service/service';
import {
  expect,
  expectAccessible,
  hold,
  loseAnswer,
  loseConnection,
  openFromMenu,
  press,
  routeNext,
  signIn,
  test,
  toast,
  userOf,
} from './kx';

const accountOf = ({ store }: Service, name: string, kind = 'ritwiki') => {
  const { id } = userOf(store, name);
  return workerAccounts(store).find((one) => one.userId === id && one.kind === kind)!;
};

const amount = (page: Page) => page.getByRole('textbox', { name: 'Amount' });
const request = (page: Page) => page.getByRole('button', { name: /^Request to withdraw/ });
const balance = (page: Page, rupees: string) =>
  page.getByRole('img', { name: `Balance ₹${rupees}`, exact: true });

async function openAccount(page: Page, service: Service, user = 'nation') {
  accountOf(service, user).balance = 1500.5;
  await signIn(page, user);
  await openFromMenu(page, 'Ritwiki Account');
  await expect(balance(page, '1,500.5')).toBeVisible();
}

test('a withdrawal is requested once, and never exceeds the balance', async ({ page, service }) => {
  await openAccount(page, service);
  await expectAccessible(page);
  await press(page, 'Withdraw funds');
  await expect(amount(page)).toBeFocused();
  await amount(page).fill('1501');
  await expect(page.getByRole('heading', { name: 'Maximum balance exceeded!' })).toBeVisible();
  await expect(request(page)).toBeDisabled();
  // Typed key by key, because the field must not drop the point.
  await amount(page).fill('');
  await amount(page).pressSequentially('99.50');
  await expect(page.getByText('Whole rupees only')).toBeVisible();
  await expect(request(page)).toBeDisabled();
  await amount(page).fill('1500');
  await press(page, 'Add note');
  await expect(page.getByPlaceholder('Add notes')).toBeFocused();
  await page.keyboard.type('For the journey');
  await expectAccessible(page);

  await request(page).dblclick();
  await expect(toast(page, 'Your request has been submitted')).toBeVisible();
  await expect(balance(page, '0.5')).toBeVisible();
  await expect(page.getByRole('article').first()).toContainText('For the journey');
  const { withdrawals } = accountOf(service, 'nation');
  expect(withdrawals[0]).toMatchObject({ amount: 1500, description: 'For the journey' });
  expect(withdrawals[1].description).toBe('');
});

test('a refused request stays as it was typed', async ({ page, service }) => {
  await openAccount(page, service);
  await press(page, 'Withdraw funds');
  await amount(page).fill('200');
  // Meanwhile more was paid out than there was.
  accountOf(service, 'nation').balance = -300;
  await request(page).click();
  await expect(toast(page, 'Your balance is not sufficient')).toBeVisible();
  await expect(amount(page)).toHaveValue('200');
  await expect(page.getByText('Max. available - ₹-300')).toBeVisible();
  await expect(request(page)).toBeDisabled();
});

/** The requests that read the account. */
const reads = /ritwiki\/(balance|prevRequests)/;

test('a withdrawal whose answer was lost isn’t requested twice, even after leaving the screen', async ({
  page,
  service,
}) => {
  await openAccount(page, service);
  const { withdrawals } = accountOf(service, 'nation');
  const before = withdrawals.length;
  await press(page, 'Withdraw funds');
  await amount(page).fill('500');
  await routeNext(page, '**/ritwiki/withdraw', (route) => route.fulfill({ status: 504 }));
  await request(page).click();
  await expect(toast(page, 'Request failed')).toBeVisible();
  expect(withdrawals).toHaveLength(before);

  const reconnect = await loseConnection(page, '**/ritwiki/withdraw', reads);
  await request(page).click();
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(balance(page, '----')).toBeVisible();
  await openFromMenu(page, 'Master Search');
  await reconnect();
  await openFromMenu(page, 'Ritwiki Account');
  await press(page, 'Try again');
  await expect(balance(page, '1,000.5')).toBeVisible();
  await press(page, 'Withdraw funds');
  // The cross drops what was typed: the next request is a new one, though its sum is the same.
  await press(page, 'Close');
  await press(page, 'Withdraw funds');
  await amount(page).fill('500');
  await request(page).click();
  await expect(page.getByText('Your earlier request for ₹500 has arrived')).toBeVisible();
  expect(withdrawals).toHaveLength(before + 1);
  // The user may want the same sum once more.
  await press(page, 'OK');
  await request(page).click();
  await expect(toast(page, 'Your request has been submitted')).toBeVisible();
  expect(withdrawals).toHaveLength(before + 2);
});

test('the warning about a possibly sent withdrawal stays until the user confirms it', async ({
  page,
  service,
}) => {
  await openAccount(page, service);
  const { withdrawals } = accountOf(service, 'nation');
  const before = withdrawals.length;
  await page.route('**/ritwiki/prevRequests?*', (route) => route.fulfill({ status: 500 }));
  await press(page, 'Withdraw funds');
  await amount(page).fill('500');
  await loseAnswer(page, '**/ritwiki/withdraw');
  await request(page).click();
  const warning = page.getByText('Your last try may have arrived');
  await expect(warning).toBeVisible();
  // Longer than any toast stays.
  await page.waitForTimeout(3000);
  await expect(warning).toHaveCount(1);
  await press(page, 'OK');
  await expect(amount(page)).toHaveValue('500');
  expect(withdrawals).toHaveLength(before + 1);
});

test('a user who returns while his withdrawal is being sent can’t request it again', async ({
  page,
  service,
}) => {
  await openAccount(page, service);
  const send = await hold(page, '**/ritwiki/withdraw');
  await press(page, 'Withdraw funds');
  await amount(page).fill('500');
  await request(page).click();
  await page.keyboard.press('Escape');
  await openFromMenu(page, 'Master Search');
  await openFromMenu(page, 'Ritwiki Account');
  await press(page, 'Withdraw funds');
  await expect(request(page)).toBeDisabled();
  send();
  await expect(balance(page, '1,000.5')).toBeVisible();
});

test('a half-filled withdrawal is kept, while the balance is loaded anew', async ({
  page,
  service,
}) => {
  await page.clock.install();
  await openAccount(page, service);
  await press(page, 'Withdraw funds');
  await amount(page).fill('500');
  await page.keyboard.press('Escape');
  await openFromMenu(page, 'Master Search');
  accountOf(service, 'nation').balance = 300;
  await page.clock.fastForward('03:00:00');
  await openFromMenu(page, 'Ritwiki Account');
  await expect(balance(page, '300')).toBeVisible();
  await press(page, 'Withdraw funds');
  await expect(amount(page)).toHaveValue('500');
  await expect(request(page)).toBeDisabled();
});

test('a balance that could not be loaded is not shown as zero', async ({ page, service }) => {
  await page.route('**/ritwiki/balance', (route) => route.abort());
  accountOf(service, 'nation').balance = 700;
  await signIn(page);
  await openFromMenu(page, 'Ritwiki Account');
  await expect(balance(page, '----')).toBeVisible();
  await page.unroute('**/ritwiki/balance');
  await press(page, 'Try again');
  await expect(balance(page, '700')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Withdraw funds' })).toBeEnabled();
});

/** Fills in the bank account, except the bank's code. */
async function giveAccount(page: Page) {
  await page.getByRole('textbox', { name: 'Account Holder*' }).fill('Tapan Mondal');
  await page.getByRole('textbox', { name: 'Account Number*' }).fill('300000000012');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Upload Passbook Front Page');
  const picture = { name: 'page.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('page') };
  await (await chooser).setFiles(picture);
  await expect(page.getByRole('button', { name: 'Retake' })).toBeVisible();
}

test('the bank’s name always follows the IFSC code, even after it is corrected', async ({
  page,
  service,
}) => {
  await openAccount(page, service, 'worker');
  await press(page, 'Add bank details');
  const code = page.getByRole('textbox', { name: 'IFSC Code*' });
  const bank = page.getByRole('button', { name: /^Bank Name/ });
  await code.fill('GNGB0000009');
  await expect(bank).toHaveText('GANGA BANK');
  await code.fill('GNGB0999999');
  await expect(bank).toHaveText('---');
  await giveAccount(page);
  // What was filled in stays while the user looks at another page.
  await page.keyboard.press('Escape');
  await openFromMenu(page, 'Master Search');
  await openFromMenu(page, 'Ritwiki Account');
  await press(page, 'Add bank details');
  await press(page, 'Submit');
  await expect(page.getByText('No bank has this code')).toBeVisible();
  await expectAccessible(page);

  await code.fill('snrb0000009');
  await expect(bank).toHaveText('SONAR BANK');
  await page.getByRole('button', { name: 'Submit' }).dblclick();
  await expect(page.getByText('Bank details added successfully!')).toBeVisible();
  await press(page, 'Done');
  await expect(page.getByRole('button', { name: 'Withdraw funds' })).toBeEnabled();
  const { userId } = accountOf(service, 'worker');
  const saved = bankAccounts(service.store).filter((one) => one.userId === userId);
  expect(saved).toMatchObject([
    {
      bankIfscCode: 'SNRB0000009',
      bankName: 'SONAR BANK',
      bankDoc: { name: expect.stringMatching(/^passbook_front_page_\d+\.jpg$/) },
    },
  ]);
});

test('a worker’s bank account is saved only once, and the saved one is shown', async ({
  page,
  other,
  service,
}) => {
  const number = (on: Page) => on.getByRole('textbox', { name: 'Account Number*' });
  const account = (on: Page) => on.getByRole('dialog', { name: 'View Bank Details' });
  await openAccount(page, service, 'worker');
  await press(page, 'Add bank details');
  const wrong = page.getByText('Invalid account number');
  await number(page).fill('12345678');
  await expect(wrong).toBeHidden();
  await number(page).blur();
  await expect(wrong).toBeVisible();
  await number(page).fill('1234567');
  await expect(wrong).toBeVisible();
  await giveAccount(page);
  await expect(wrong).toBeHidden();
  await page.getByRole('textbox', { name: 'IFSC Code*' }).fill('GNGB0000009');

  await openAccount(other, service, 'worker');
  await press(other, 'Add bank details');
  await giveAccount(other);
  await other.getByRole('textbox', { name: 'IFSC Code*' }).fill('GNGB0000009');
  await number(other).fill('400000000034');

  // This doesn't match the look-up of the bank's code, whose address has a query.
  const reconnect = await loseConnection(page, '**/worker/bank/details', reads);
  await press(page, 'Submit');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await press(page, 'Submit');
  await expect(toast(page, 'Not sent again')).toBeVisible();
  await reconnect();
  await number(page).fill('3000000000012');
  await press(page, 'Submit');
  await expect(page.getByText('Your changes were not sent')).toBeVisible();
  await press(page, 'OK');
  await expect(account(page)).toContainText('Account Number*300000000012');

  await press(other, 'Submit');
  await expect(toast(other, 'Another bank account is saved already')).toBeVisible();
  await expect(account(other)).toContainText('XXXXXXXX0012');
});

test('each account has its own requests, all of them a press away', async ({ page, service }) => {
  accountOf(service, 'nation').withdrawals.at(-1)!.description = 'The first of all';
  accountOf(service, 'nation', 'prvrt').balance = 700;
  await signIn(page);
  await openFromMenu(page, 'Paribhrity Account');
  await expect(page.getByRole('article')).toHaveCount(3);
  await press(page, 'Withdraw funds');
  await amount(page).fill('200');
  await request(page).click();
  await expect(balance(page, '500')).toBeVisible();
  await expect(page.getByRole('article')).toHaveCount(4);
  await expect(page.getByRole('button', { name: 'View all req.' })).toBeDisabled();
  await openFromMenu(page, 'Ritwiki Account');
  await press(page, 'View all req.');
  await expect(page.getByRole('heading', { name: 'Previous Requests' })).toBeVisible();
  await page.mouse.move(200, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    await expect(page.getByText('The first of all')).toBeInViewport({ timeout: 300 });
  }).toPass();
});
