import type { Page, Request } from '@playwright/test';

import { accountSteps } from '../local-service/shared/codes';
import type { Service } from '../local-service/service';
import { SAMPLE_PASSWORD } from '../local-service/users';
import {
  cardOf,
  closeFilter,
  delay,
  expect,
  expectAccessible,
  field,
  goBack,
  hold,
  loseAnswer,
  loseConnection,
  openFilter,
  openFromMenu,
  press,
  routeNext,
  signIn,
  test,
  toast,
  userOf,
} from './kx';

const inDialog = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true });

async function findUser(page: Page, email: string) {
  await openFromMenu(page, 'Manage User');
  await expect(page.getByRole('article').first()).toBeVisible();
  const asked: (string | null)[] = [];
  const note = (request: Request) => {
    const { pathname, searchParams } = new URL(request.url());
    if (pathname.endsWith('/users')) asked.push(searchParams.get('searchInput'));
  };
  page.on('request', note);
  await page.getByPlaceholder('Search by anything').pressSequentially(email);
  await expect(page.getByRole('article')).toHaveCount(1);
  page.off('request', note);
  expect(asked).toEqual([email]);
  return cardOf(page, email);
}

/** Opens the areas in which worker@ is a field worker. */
async function openFieldAreas(page: Page) {
  await signIn(page, 'admin');
  const user = await findUser(page, 'worker@kx.example');
  await user.getByRole('button', { name: 'FW roles 1' }).click();
  await expect(cardOf(page, 'NADIA')).toBeVisible();
}

async function addArea(page: Page, state: string, district: string) {
  await press(page, 'Add new area');
  await press(page, 'Select state Select');
  await press(page, state);
  await press(page, 'Select District Select');
  await press(page, district);
  await press(page, 'Add New Area');
}

const addKamrup = (page: Page) => addArea(page, 'ASSAM', 'KAMRUP');

test('an administrator gives a worker an area, who then finds it in his rights', async ({
  page,
}) => {
  await openFieldAreas(page);
  await addKamrup(page);
  await expect(cardOf(page, 'KAMRUP')).toBeVisible();
  await expectAccessible(page);

  await signIn(page, 'worker');
  await openFromMenu(page, 'Point of Contact');
  await openFilter(page);
  await press(page, 'Select state WEST BENGAL');
  await press(page, 'ASSAM');
  await press(page, 'Search');
  await expect(page.getByRole('button', { name: 'DISTRICT LEVEL USER - KAMRUP' })).toBeVisible();
});

test('a worker’s areas are shown only as the service has stored them, even after a lost answer', async ({
  page,
}) => {
  await openFieldAreas(page);
  await press(page, 'Add new area');
  await press(page, 'Add New Area');
  await expect(toast(page, 'Please select both state and district')).toBeVisible();
  await expectAccessible(page);
  await inDialog(page, 'Close').click();
  await addArea(page, 'WEST BENGAL', 'NADIA');
  await expect(toast(page, 'He works in this area already')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByRole('article')).toHaveCount(1);
  const reconnect = await loseConnection(page, '**/addNewRole/*', '**/userRoleLocation*');
  await addKamrup(page);
  // The app can't tell now where he works, so it shows no areas.
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await expect(page.getByRole('article')).toHaveCount(0);
  await reconnect();
  await again.click();
  await expect(cardOf(page, 'KAMRUP')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // Back in the list the search is still there, and the badge counts the new area.
  await press(page, 'Back');
  await expect(page.getByPlaceholder('Search by anything')).toHaveValue('worker@kx.example');
  await expect(page.getByRole('article')).toHaveCount(1);
  await expect(page.getByRole('button', { name: 'FW roles 2' })).toBeVisible();
});

test('a switch shows the stored state, and a blocked user can’t sign in', async ({ page }) => {
  await signIn(page, 'admin');
  const user = await findUser(page, 'colleague@kx.example');
  await user.getByRole('button', { name: 'FW roles 1' }).click();
  const privilege = page.getByRole('switch', { name: 'Privilege' });
  await routeNext(page, '**/api/v1/users/*', (route) => route.abort());
  const letStateCome = await hold(page, '**/api/v1/users?*');
  await privilege.click();
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await expect(privilege).toBeDisabled();
  letStateCome();
  await expect(privilege).toBeEnabled();
  await expect(privilege).toBeChecked();
  const reconnect = await loseConnection(page, '**/api/v1/users/*', '**/api/v1/users?*');
  await privilege.click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(privilege).toBeHidden();
  await reconnect();
  await press(page, 'Try again');
  await expect(privilege).not.toBeChecked();

  await press(page, 'Edit');
  const rights = page.getByRole('dialog').getByRole('switch');
  const right = page.getByRole('switch', { name: 'Can access contact no' }).first();
  await page.getByPlaceholder('Search view name').fill('master');
  await routeNext(page, '**/usersNew/*', (route) => route.abort());
  const letRightsCome = await hold(page, '**/userRolePermission?*');
  await right.click();
  await press(page, 'Yes In-Active');
  // The list stays, and with it the place to which the administrator has scrolled.
  await expect(right).toBeDisabled();
  letRightsCome();
  await expect(right).toBeEnabled();
  const back = await loseConnection(page, '**/usersNew/*', '**/userRolePermission?*');
  await right.click();
  await press(page, 'Yes In-Active');
  await expect(inDialog(page, 'Try again')).toBeVisible();
  await expect(rights).toHaveCount(0);
  await back();
  await inDialog(page, 'Try again').click();
  await expect(right).not.toBeChecked();
  await right.click();
  const sent = page.waitForRequest('**/usersNew/*');
  await press(page, 'Yes Active');
  expect((await sent).postDataJSON()).toMatchObject({ state: 'WEST BENGAL', district: 'NADIA' });
  await expect(right).toBeChecked();
  await expect(rights).toHaveCount(1);
  await expectAccessible(page);
  await inDialog(page, 'Close').click();

  await goBack(page);
  await expect(user).toContainText('Blocked');
  await user.getByRole('button', { name: 'FW roles 1' }).click();
  await expect(privilege).not.toBeChecked();

  await page.goto('/');
  await field(page, 'Email address*').fill('colleague@kx.example');
  await field(page, 'Password*').fill(SAMPLE_PASSWORD);
  await press(page, 'Login');
  await expect(toast(page, 'Your account is blocked')).toBeVisible();
});

const codeTo = ({ store }: Service, to: string) =>
  accountSteps(store)
    .filter((step) => step.to === to && step.code)
    .at(-1)!;

async function giveCode(page: Page, placeholder: string, code = '') {
  await page.getByPlaceholder(placeholder).fill(code);
  await press(page, 'Verify');
}

test('a new phone number is saved only after correct codes that haven’t expired', async ({
  page,
  service,
}) => {
  const [first, own, next] = ['Enter your OTP', '9800000012', '9876543210'];
  await signIn(page, 'worker');
  await openFromMenu(page, 'Profile');
  await press(page, 'Edit');
  await field(page, 'Contact number').fill('98765');
  await press(page, 'Save Changes');
  await expect(toast(page, 'Not entering valid Phone Number or Email ID')).toBeVisible();
  await field(page, 'Contact number').fill(next);
  await press(page, 'Save Changes');
  await expect(page.getByPlaceholder(first)).toBeVisible();
  await expectAccessible(page);

  await giveCode(page, first, '000000');
  await expect(toast(page, 'Invalid OTP')).toBeVisible();
  await expect(page.getByPlaceholder(first)).toHaveValue('');
  const late = codeTo(service, own);
  late.until = Date.now() - 1;
  await giveCode(page, first, late.code);
  await expect(toast(page, 'This OTP has expired')).toBeVisible();

  // A change that was interrupted begins again with a new code.
  await goBack(page);
  await expect(page.getByRole('dialog')).toBeHidden();
  await press(page, 'Save Changes');
  await expect(page.getByPlaceholder(first)).toBeVisible();
  await giveCode(page, first, codeTo(service, own).code);
  await expect(page.getByText('worker@kx.example has been verified.')).toBeVisible();
  await expect(inDialog(page, 'Save Changes')).toBeDisabled();
  await giveCode(page, 'Enter phone Number OTP', codeTo(service, next).code);
  await inDialog(page, 'Save Changes').dblclick();
  await expect(page.getByText('Profile has been updated successfully!')).toBeVisible();
  await inDialog(page, 'Close').click();
  await expect(field(page, 'Contact number')).toHaveValue(next);
  expect(userOf(service.store, 'worker').profile.contact_number).toBe(next);
});

test('a phone number that was saved needs no new codes if only the answer was lost', async ({
  page,
  service,
}) => {
  const [own, next] = ['9800000012', '9876543210'];
  await signIn(page, 'worker');
  await openFromMenu(page, 'Profile');
  const number = field(page, 'Contact number');
  async function saveNumber(text: string) {
    await press(page, 'Edit');
    await number.fill(text);
    await press(page, 'Save Changes');
    await expect(page.getByPlaceholder('Enter your OTP')).toBeVisible();
    await giveCode(page, 'Enter your OTP', codeTo(service, own).code);
    await expect.poll(() => codeTo(service, text)).toBeTruthy();
    await giveCode(page, 'Enter phone Number OTP', codeTo(service, text).code);
    await loseAnswer(page, '**/v1/profile');
    await inDialog(page, 'Save Changes').click();
  }
  const done = page.getByText('Profile has been updated successfully!');

  await saveNumber(next);
  await expect(done).toBeVisible();
  await inDialog(page, 'Close').click();
  await expect(number).toHaveValue(next);

  // This time the app can't check whether the number has arrived.
  const isRead = (request: Request) => request.method() === 'GET';
  async function saveCutOff(text: string) {
    await page.route('**/v1/profile', (route) =>
      isRead(route.request()) ? route.abort() : route.fallback(),
    );
    await saveNumber(text);
    await expect(toast(page, 'Unable to reach the server')).toBeVisible();
    // Until the sheet has closed, it has a "Save Changes" too.
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
  await saveCutOff('9876543211');
  await press(page, 'Save Changes');
  await expect(toast(page, 'your last try may have arrived')).toBeVisible();
  await page.unroute('**/v1/profile');
  await press(page, 'Save Changes');
  await expect(done).toBeVisible();
  await inDialog(page, 'Close').click();
  await expect(number).toHaveValue('9876543211');

  // A user who gives up finds the number saved all the same.
  await saveCutOff('9876543212');
  await page.unroute('**/v1/profile');
  await openFromMenu(page, 'Notifications');
  await openFromMenu(page, 'Profile');
  await expect(number).toHaveValue('9876543212');
});

test('a new profile picture shows at once, also in the side menu, and needs no saving', async ({
  page,
}) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Profile');
  await press(page, 'Edit');
  await press(page, 'Change picture');
  const choosing = page.waitForEvent('filechooser');
  await press(page, 'Choose From Library');
  await (await choosing).setFiles('assets/images/user-profile.jpg');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.getByRole('button', { name: 'Save Changes' })).toBeDisabled();
  await expect(page.locator('img[src^="blob:"]')).toHaveCount(2);
});

test('an address is saved without a code, and an emptied field gets its former text back', async ({
  page,
  service,
}) => {
  userOf(service.store, 'worker').profile.contact_number2 = null;
  await signIn(page, 'worker');
  await openFromMenu(page, 'Profile');
  await expect(field(page, 'KX updated Contact number')).toHaveValue('---');
  await press(page, 'Edit');
  const number = await field(page, 'Contact number').inputValue();
  await field(page, 'Contact number').fill('9876543210');
  await press(page, 'Save Changes');
  await expect(page.getByText('You have no KX updated number')).toBeVisible();
  await field(page, 'Contact number').fill(number);
  const address = await field(page, 'Address').inputValue();
  const pin = await field(page, 'PIN code').inputValue();
  const save = page.getByRole('button', { name: 'Save Changes' });

  await field(page, 'Address').fill('');
  await expect(save).toBeDisabled();
  await field(page, 'PIN code').fill('');
  await expect(field(page, 'Address')).toHaveValue(address);
  await expect(save).toBeDisabled();
  await field(page, 'Email address').focus();
  await expect(field(page, 'PIN code')).toHaveValue(pin);
  await expect(field(page, 'State')).toHaveValue('WEST BENGAL');

  await field(page, 'PIN code').fill('7555');
  await save.click();
  await expect(page.getByText('PIN Code is incomplete')).toBeVisible();
  await field(page, 'PIN code').fill('755555');
  await expect(field(page, 'State')).toHaveValue('ODISHA');
  await expect(save).toBeDisabled();
  await press(page, 'District (Select district)');
  await press(page, 'PURI');
  await field(page, 'Address').fill('5, BEACH ROAD');
  const sent = page.waitForRequest((request) => request.method() === 'PATCH');
  await delay(page, '**/v1/profile');
  await save.click();
  expect((await sent).postDataJSON()).toEqual({
    pinCode: '755555',
    stateName: 'ODISHA',
    districtName: 'PURI',
    address: '5, BEACH ROAD',
    ...Object.fromEntries(
      ['contactNumber', 'email', 'firstName', 'lastName']
        .concat(['SessionId', 'mobileSession', 'emailSession'])
        .map((name) => [name, '']),
    ),
  });

  // A user who looks at another page meanwhile finds the address saved, and nothing left to save.
  await openFromMenu(page, 'Notifications');
  await openFromMenu(page, 'Profile');
  await expect(page.getByText('Profile has been updated successfully!')).toBeVisible();
  await inDialog(page, 'Close').click();
  await press(page, 'Edit');
  await expect(field(page, 'Address')).toHaveValue('5, BEACH ROAD');
  await expect(save).toBeDisabled();
});

test('an administrator removes a worker’s area, and makes him confirm his family code again', async ({
  page,
  service,
}) => {
  const { family_code: familyCode } = userOf(service.store, 'worker').profile;
  await signIn(page, 'admin');
  await openFromMenu(page, 'Manage User');
  await openFilter(page);
  await press(page, 'Select state Select');
  await press(page, 'WEST BENGAL');
  await press(page, 'Select district Select');
  await press(page, 'NADIA');
  await press(page, 'Select role ALL LEVEL');
  await press(page, 'FIELD LEVEL');
  await press(page, 'Search');
  await expect(cardOf(page, 'Asha Sen')).toBeHidden();
  await cardOf(page, 'Tapan Mondal').getByRole('button', { name: 'FW roles 1' }).click();

  await press(page, 'Delete');
  await expect(page.getByText("remove 'Tapan' from Nadia, WB as Field Worker?")).toBeVisible();
  await routeNext(page, '**/removeExistingRole/*', (route) => route.abort());
  await press(page, 'Yes, delete');
  // Without an answer the question closes, and the reloaded list shows what is stored.
  await expect(page.getByRole('dialog')).toBeHidden();
  await press(page, 'Delete');
  await press(page, 'Yes, delete');
  await expect(page.getByText('No data found')).toBeVisible();
  await page.getByRole('button', { name: 'Details of Tapan Mondal' }).locator('img').click();
  await press(page, 'Reset');
  await press(page, 'Yes, reset');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await press(page, 'Details of Tapan Mondal');
  await expect(inDialog(page, 'Reseted')).toBeDisabled();
  await expectAccessible(page);

  await page.goto('/');
  await field(page, 'Email address*').fill('worker@kx.example');
  await field(page, 'Password*').fill(SAMPLE_PASSWORD);
  await press(page, 'Login');
  await field(page, 'Family Code*').fill(familyCode);
  await press(page, 'Continue');
  await expect(page.getByRole('radio').first()).toBeVisible();
});

test('everybody finds whom to call in a place, and what the office has announced', async ({
  page,
}) => {
  await signIn(page);
  await openFromMenu(page, 'Point of Contact');
  await openFilter(page);
  const letDistrictsCome = await hold(page, '**/print/districts/ODISHA');
  await press(page, 'Select state WEST BENGAL');
  await press(page, 'ODISHA');
  await closeFilter(page);
  letDistrictsCome();
  await page.getByRole('button', { name: 'DISTRICT LEVEL USER - CUTTACK' }).click();
  // Ranjan Baruah's number
  await expect(page.getByRole('button', { name: '9800000009' })).toBeVisible();
  await expectAccessible(page);
  const levels = page.getByRole('button', { name: /LEVEL USER/ });
  await openFilter(page);
  await press(page, 'Clear Select district');
  await press(page, 'Search');
  await expect(levels).toHaveCount(1);
  await openFilter(page);
  await expect(page.getByRole('button', { name: 'Select state ODISHA' })).toBeVisible();
  await press(page, 'Clear all');
  await press(page, 'Search');
  await expect(levels).toHaveCount(1);

  await openFromMenu(page, 'Notifications');
  await page.getByRole('button', { name: '19 Oct 2022' }).click();
  const notice = page.getByRole('dialog');
  await expect(notice.getByText('Fieldworker-websiteflow.pdf Fieldw')).toBeVisible();
  await expectAccessible(page);
  await page.mouse.click(5, 5);
  await expectAccessible(page);
  await press(page, 'Close');
  await expect(notice).toHaveCount(0);
});
