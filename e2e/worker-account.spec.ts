import type { Page, Route } from '@playwright/test';

import { bankAccounts, workerAccounts } from '../local-service/features/worker-account';
import type { Service } from '../local-service/service';
import { expect, expectAccessible, openFromMenu, press, signIn, test, toast, userOf } from './kx';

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

test('money is asked for once, and never more than there is', async ({ page, service }) => {
  await openAccount(page, service);
  await expectAccessible(page);
  await press(page, 'Withdraw funds');
  await expect(amount(page)).toBeFocused();
  await amount(page).fill('1501');
  await expect(page.getByRole('heading', { name: 'Maximum balance exceeded!' })).toBeVisible();
  await expect(request(page)).toBeDisabled();
  await amount(page).fill('1500');
  await press(page, 'Add note');
  await page.getByPlaceholder('Add notes').fill('For the journey');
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
  // Meanwhile more was paid than there was.
  accountOf(service, 'nation').balance = -300;
  await request(page).click();
  await expect(toast(page, 'Your balance is not sufficient')).toBeVisible();
  await expect(amount(page)).toHaveValue('200');
  await expect(page.getByText('Max. available - ₹-300')).toBeVisible();
  await expect(request(page)).toBeDisabled();
});

for (const [fault, lose] of Object.entries({
  'a lost connection': (route: Route) => route.abort(),
  'a gateway that waited too long': (route: Route) => route.fulfill({ status: 504 }),
}))
  test(`a request whose answer ${fault} kept back is not made again unseen`, async ({
    page,
    service,
  }) => {
    await openAccount(page, service);
    await page.route('**/ritwiki/withdraw', async (route) => {
      await route.fetch();
      await lose(route);
    });
    await press(page, 'Withdraw funds');
    await amount(page).fill('500');
    await request(page).click();
    await expect(page.getByRole('dialog', { name: 'No answer came' })).toBeVisible();
    await press(page, 'OK');
    await expect(page.getByRole('article').first()).toContainText('₹500');
    await expect(balance(page, '1,000.5')).toBeVisible();
  });

test('who leaves while a request is on its way is not offered the same money again', async ({
  page,
  service,
}) => {
  await openAccount(page, service);
  let send = () => {};
  const sent = new Promise<void>((resolve) => (send = resolve));
  await page.route('**/ritwiki/withdraw', async (route) => {
    await sent;
    await route.continue();
  });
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

test('a balance that could not be read is no balance of nothing', async ({ page, service }) => {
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

/** All but the code of the bank. */
async function giveAccount(page: Page) {
  await page.getByRole('textbox', { name: 'Account Holder*' }).fill('Tapan Mondal');
  await page.getByRole('textbox', { name: 'Account Number*' }).fill('300000000012');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Upload Passbook Front Page');
  const picture = { name: 'page.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('page') };
  await (await chooser).setFiles(picture);
}

test('the bank account is that of its code, whatever was typed before', async ({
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
  await press(page, 'Submit');
  await expect(page.getByText('This field is required').first()).toBeVisible();
  await expectAccessible(page);

  await code.fill('SNRB0000009');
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

test('a bank account that was saved without a word is not given twice', async ({
  page,
  service,
}) => {
  await openAccount(page, service, 'worker');
  // The look-up of the code has a query.
  await page.route('**/worker/bank/details', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await press(page, 'Add bank details');
  const number = page.getByRole('textbox', { name: 'Account Number*' });
  const wrong = page.getByText('Invalid account number');
  await number.fill('12345678');
  await expect(wrong).toBeHidden();
  await number.blur();
  await expect(wrong).toBeVisible();
  await number.fill('1234567');
  await expect(wrong).toBeVisible();
  await giveAccount(page);
  await expect(wrong).toBeHidden();

  await page.getByRole('textbox', { name: 'IFSC Code*' }).fill('GNGB0000009');
  await press(page, 'Submit');
  const sheet = page.getByRole('dialog', { name: 'View Bank Details' });
  await expect(sheet).toContainText('XXXXXXXX0012');
});

test('each account has its own requests, all of them a press away', async ({ page, service }) => {
  accountOf(service, 'nation').withdrawals.at(-1)!.description = 'The first of all';
  await signIn(page);
  await openFromMenu(page, 'Paribhrity Account');
  await expect(page.getByRole('article')).toHaveCount(3);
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
