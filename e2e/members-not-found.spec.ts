import type { Page } from '@playwright/test';

import { samples } from '../local-service/registry';
import { filings as stored } from '../local-service/shared/filings';
import type { Store } from '../local-service/store';
import {
  delay,
  expect,
  expectAccessible,
  hold,
  loseAnswer,
  openFilter,
  openFromMenu,
  press,
  routeNext,
  signIn,
  test,
  toast,
  userOf,
} from './kx';

const field = (page: Page, name: string) => page.getByRole('textbox', { name }).first();
const filings = (page: Page) => page.getByRole('article');
const sheet = (page: Page, name: string) => page.getByRole('dialog', { name });

const pressOnFirst = (page: Page, name: string) =>
  filings(page).first().getByRole('button', { name }).click();

const FILING = '**/api/v1/kxnf/member-not-found';
const LIST = '**/api/v1/kxnf/fetch-*-kxnf-list?*';

async function openFilings(page: Page) {
  await signIn(page);
  await openFromMenu(page, 'KXNF');
  await expect(filings(page).first()).toBeVisible();
}

async function fillSurname(page: Page, label: string, surname: string) {
  await field(page, label).fill(surname.slice(0, 3));
  await sheet(page, 'Select surname').getByRole('button', { name: surname, exact: true }).click();
}

/** Waits afterwards: a page that still scrolls would undo the scrolling of the next press. */
async function turnWheel(page: Page, by: number) {
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, by);
  await page.waitForTimeout(500);
}

async function fillPerson(page: Page, firstName: string, inFamily: string) {
  await field(page, "Dikshyarthi's First name").fill(firstName);
  await fillSurname(page, "Dikshyarthi's Last name", 'Das');
  await field(page, 'Family code*').fill(samples.family);
  await page.getByRole('radio', { name: inFamily }).click();
  await press(page, 'Proceed');
}

async function fillAddresses(page: Page) {
  for (const [index, kind] of ['Dikshya Time', 'Permanent'].entries()) {
    await page.getByPlaceholder(`Enter ${kind} PINCODE`).fill('741101');
    await page.getByPlaceholder('Add complete address').nth(index).fill('14, college para');
    await page.getByPlaceholder('Enter landmark').nth(index).fill('near water tank');
  }
  await page.getByRole('button', { name: 'Post Office*' }).first().click();
  await press(page, 'GHURNI');
  await page.getByRole('checkbox', { name: 'Same as permanent address' }).click();
}

async function fillDates(page: Page) {
  await page.getByLabel('Select date of birth* :').fill('1960-05-04');
  await press(page, 'Year* Select');
  await press(page, '2001');
}

test('a worker files a member, although the connection is lost, and goes on with the next one', async ({
  page,
}) => {
  await openFilings(page);
  await press(page, 'Add to KXNF');
  await press(page, 'Next');
  await expect(page.getByText('First Name is required.', { exact: true })).toBeVisible();
  await expectAccessible(page);

  await fillPerson(page, 'Phanindra', 'Phanindra Das');
  await field(page, 'Contact number*').fill('5512345678');
  await press(page, 'Gender* Select gender');
  await press(page, 'Male');
  await field(page, "Guardian's First name").fill('Haripada');
  await fillSurname(page, "Guardian's Last name", 'Das');
  await press(page, 'Next');
  await fillAddresses(page);
  await expectAccessible(page);
  await press(page, 'Next');
  await fillDates(page);

  // The first request is lost. The second one arrives, but its answer and the look-up are lost.
  let sent = 0;
  let offline = false;
  await page.route(FILING, async (route) => {
    if (route.request().method() !== 'POST') return route.continue();
    sent += 1;
    offline = sent > 1;
    if (offline) await route.fetch();
    await route.abort();
  });
  await page.route(LIST, (route) => (offline ? route.abort() : route.continue()));
  const unreachable = toast(page, 'Unable to reach the server');
  await press(page, 'Submit');
  await expect(unreachable).toBeVisible();
  await expect(unreachable).toBeHidden();
  await page.getByRole('button', { name: 'Submit' }).dblclick();
  await expect(unreachable).toBeVisible();
  offline = false;
  await page.getByPlaceholder('Add comments').fill('Met at home');
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('The member is filed');
  expect(sent).toBe(2);
  await page.getByRole('button', { name: 'Close' }).last().click();

  await expect(field(page, "Dikshyarthi's First name")).toHaveValue('');
  await press(page, 'Quit');
  const filed = filings(page).filter({ hasText: 'Phanindra Das' });
  await expect(filed).toHaveCount(1);
  await expect(filed).toBeInViewport();
  await expect(filed).toContainText('KXNF StatusSubmitted');
  await filed.getByText('More').click();
  await expect(sheet(page, 'Member details - KXNF')).toContainText('Met at home');
});

test('the Enter key moves to the next field, and a refused step scrolls to what is still missing', async ({
  page,
}) => {
  await openFilings(page);
  await press(page, 'Add to KXNF');
  await press(page, 'Next');
  await field(page, "Dikshyarthi's First name").press('Enter');
  await expect(field(page, "Dikshyarthi's Middle name")).toBeFocused();
  await fillPerson(page, 'Phanindra', 'Phanindra Das');
  await field(page, 'Contact number*').fill('5512345678');
  await turnWheel(page, -2000);
  await expect(page.getByText('Guardian first name is required.')).not.toBeInViewport();
  await press(page, 'Next');
  await expect(page.getByText('Select a gender.')).toBeInViewport();
  await expect(page.getByText('Guardian first name is required.')).toBeInViewport();
});

test('the first refused step already scrolls up to the missing field', async ({ page }) => {
  await openFilings(page);
  await press(page, 'Add to KXNF');
  const first = field(page, "Dikshyarthi's First name");
  await expect(first).toBeInViewport();
  await expect(async () => {
    await turnWheel(page, 3000);
    await expect(first).not.toBeInViewport({ timeout: 300 });
  }).toPass();
  await press(page, 'Next');
  await expect(first).toBeInViewport();
});

test('an open filing is edited, and the next one starts with an empty form', async ({ page }) => {
  await openFilings(page);
  await expect(filings(page).nth(1)).toContainText('KXNF StatusRejected');
  const before = await filings(page).nth(1).textContent();
  await pressOnFirst(page, 'Edit');
  await field(page, "Dikshyarthi's First name").fill('Parvati');
  await press(page, 'Next');
  // The new name differs from that of the person picked in the family, so the app asks.
  await press(page, 'Yes, Continue');
  await press(page, 'Next');
  await delay(page, LIST);
  await delay(page, FILING);
  await press(page, 'Submit');
  // The user can close the sheet before the answer comes.
  await press(page, 'Close');
  await expect(sheet(page, 'Edit to KXNF')).toBeHidden();
  await expect(page.getByRole('status')).toHaveText('KXNF details updated successfully');
  // However the user closes the success panel, the form doesn't come back.
  await page.keyboard.press('Escape');
  await expect(sheet(page, 'Edit to KXNF')).toBeHidden();
  // While the list loads, the old rows are gone: the former version can't be opened from them.
  expect(await filings(page).first().textContent()).toContain('Parvati');
  expect(await filings(page).nth(1).textContent()).toBe(before);

  await press(page, 'Add to KXNF');
  await expect(sheet(page, 'Add to KXNF')).toBeVisible();
  await expect(field(page, "Dikshyarthi's First name")).toHaveValue('');
});

/** The worker's filing at the top of his list. */
const newestFiling = (store: Store) =>
  stored(store)
    .filter(({ by }) => by === userOf(store, 'nation').id)
    .at(-1)!;

test('an edited filing keeps a phone number that the office has corrected meanwhile', async ({
  page,
  service: { store },
}) => {
  await openFilings(page);
  const filing = newestFiling(store);
  filing.form.contactNumber = '9830012345';

  // The form opens before the list has loaded again, and keeps what is typed meanwhile.
  const bringList = await hold(page, LIST);
  await pressOnFirst(page, 'Edit');
  await expect(field(page, 'Contact number*')).not.toHaveValue('9830012345');
  await field(page, "Guardian's Middle name").fill('Nath');
  await press(page, 'Next');
  await press(page, 'Next');
  await expect(page.getByRole('button', { name: 'Submit' })).toBeDisabled();
  bringList();
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('KXNF details updated successfully');
  expect(filing.form).toMatchObject({ guardianMName: 'Nath', contactNumber: '9830012345' });
});

test('a comment with disallowed characters can be edited, but no further ones can be typed', async ({
  page,
  service: { store },
}) => {
  const filing = newestFiling(store);
  filing.form.comments = 'House locked! Gone to Delhi?';
  await openFilings(page);
  await pressOnFirst(page, 'Edit');
  await press(page, 'Next');
  await press(page, 'Next');
  const comments = page.getByPlaceholder('Add comments');
  await comments.press('Control+End');
  await page.keyboard.press('Backspace');
  await page.keyboard.type(', says his son?');
  await expect(toast(page, 'Please use English letters and plain signs')).toBeVisible();
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('KXNF details updated successfully');
  expect(filing.form.comments).toBe('House locked! Gone to Delhi, says his son');
});

test('edits to a filing that couldn’t be sent are kept while another filing is opened', async ({
  page,
}) => {
  await openFilings(page);
  const contact = field(page, 'Contact number*');
  await pressOnFirst(page, 'Edit');
  await contact.fill('91830012344');
  await press(page, 'Next');
  await expect(page.getByText('Enter a correct phone number of 10 digits')).toBeVisible();
  await contact.fill('9183001234');
  await press(page, 'Next');
  await press(page, 'Next');
  await routeNext(page, FILING, async (route) => {
    // The last step has no such field: this one belongs to the next filing.
    await contact.waitFor();
    await route.abort();
  });
  await press(page, 'Submit');
  await press(page, 'Close');
  await expect(sheet(page, 'Edit to KXNF')).toBeHidden();
  await filings(page).nth(1).getByRole('button', { name: 'Edit' }).click();
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await expect(contact).not.toHaveValue('9183001234');
  await press(page, 'Quit');
  await expect(sheet(page, 'Edit to KXNF')).toBeHidden();

  await pressOnFirst(page, 'Edit');
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('KXNF details updated successfully');
  await press(page, 'Track now');
  await pressOnFirst(page, 'Edit');
  await expect(contact).toHaveValue('9183001234');
});

test('a filing that is saved late doesn’t interrupt typing in the next one', async ({ page }) => {
  await openFilings(page);
  const contact = field(page, 'Contact number*');
  await pressOnFirst(page, 'Edit');
  await contact.fill('9183001234');
  await press(page, 'Next');
  await press(page, 'Next');
  const goOn = await hold(page, FILING);
  await press(page, 'Submit');
  await press(page, 'Close');
  await expect(sheet(page, 'Edit to KXNF')).toBeHidden();
  await filings(page).nth(1).getByRole('button', { name: 'Edit' }).click();
  await contact.click();
  await contact.fill('98');
  goOn();
  await expect(toast(page, 'KXNF details updated successfully')).toBeVisible();
  await page.keyboard.type('30012345');
  await expect(contact).toHaveValue('9830012345');
  await expect(page.getByRole('dialog')).toHaveCount(1);
});

test('a half-filled filing is kept when its sheet closes, and discarded only after a question', async ({
  page,
}) => {
  await openFilings(page);
  await press(page, 'Add to KXNF');
  await field(page, "Dikshyarthi's First name").click();
  await field(page, "Dikshyarthi's First name").fill('Phanindra');
  // Outside the sheet.
  await page.mouse.click(200, 10);
  await expect(sheet(page, 'Add to KXNF')).toBeHidden();
  await pressOnFirst(page, 'Edit');
  await press(page, 'Quit');
  await expect(sheet(page, 'Edit to KXNF')).toBeHidden();

  await press(page, 'Add to KXNF');
  await expect(field(page, "Dikshyarthi's First name")).toHaveValue('Phanindra');
  await press(page, 'Quit');
  await press(page, 'No, cancel');
  await expect(field(page, "Dikshyarthi's First name")).toHaveValue('Phanindra');
  await press(page, 'Quit');
  await press(page, 'Yes, leave');
  await press(page, 'Add to KXNF');
  await expect(field(page, "Dikshyarthi's First name")).toHaveValue('');
});

test('a differing name has to be confirmed, and a member already in KX can’t be filed', async ({
  page,
}) => {
  await openFilings(page);
  await press(page, 'Add to KXNF');
  await fillPerson(page, 'Phanindra', 'Kamala Das');
  await press(page, 'Yes, Continue');
  await expect(page.getByText(`as serial number ${samples.linked}`)).toBeVisible();
  await press(page, 'OK');
  await press(page, 'Next');
  await expect(page.getByText('Please verify FC')).toBeVisible();
});

test('an open filing is deleted; a wrong serial number is disputed', async ({ page }) => {
  await openFilings(page);
  const first = await filings(page).first().textContent();
  await pressOnFirst(page, 'Delete');
  await loseAnswer(page, FILING);
  await press(page, 'Yes, delete');
  await expect(page.getByText('Deleted', { exact: true })).toBeVisible();
  await expect(filings(page).filter({ hasText: first! })).toHaveCount(0);

  await filings(page).filter({ hasText: 'Found, to be updated' }).first().getByText('More').click();
  await expectAccessible(page);
  await press(page, 'Incorrect serial No.');
  await page.getByPlaceholder('Reason').fill('He is his brother');
  const sent = page.waitForRequest('**/reporter-feedback');
  await press(page, 'Yeas, reject');
  expect((await sent).postDataJSON()).toMatchObject({
    feedback: 'He is his brother',
    status: 'disputed',
  });
  const thanks = page.getByText('Success', { exact: true });
  await expect(thanks).toBeVisible();
  await expect(sheet(page, 'Member details - KXNF')).toBeHidden();

  await filings(page).filter({ hasText: 'Found, to be updated' }).first().getByText('More').click();
  await press(page, 'Incorrect serial No.');
  await page.getByPlaceholder('Reason').fill('He is his brother');
  await expect(thanks).toBeHidden();
  await delay(page, '**/reporter-feedback');
  await press(page, 'Yeas, reject');
  await press(page, 'No, cancel');
  await filings(page).filter({ hasText: 'update incomplete' }).first().getByText('More').click();
  await expect(thanks).toBeVisible();
  await press(page, 'Incorrect serial No.');
  await expect(page.getByPlaceholder('Reason')).toHaveValue('');
});

test('the filings of others are found by worker, and a filter without its district is refused', async ({
  page,
}) => {
  await openFilings(page);
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await page.getByRole('tab', { name: 'Others KXNF' }).click();
  await expect(filings(page).filter({ hasText: 'Nirmal Roy' })).toHaveCount(0);
  await openFilter(page);
  await expectAccessible(page);
  await press(page, 'Clear Select district');
  const search = sheet(page, 'Others KXNF').getByRole('button', { name: 'Search', exact: true });

  // The cleared district wasn't searched with, so it doesn't count when the list loads again.
  await page.keyboard.press('Escape');
  await expect(sheet(page, 'Others KXNF')).toBeHidden();
  await press(page, 'Search');
  await search.click();
  await expect(sheet(page, 'Others KXNF')).toBeHidden();
  await page.getByRole('tab', { name: 'My KXNF' }).click();
  await page.getByRole('tab', { name: 'Others KXNF' }).click();
  await expect(filings(page).first()).toBeVisible();
  const others = asked.filter((url) => url.includes('fetch-others'));
  expect(others.map((url) => new URL(url).searchParams.get('uiDistrict'))).toEqual([
    'NADIA',
    'NADIA',
    'NADIA',
  ]);

  await openFilter(page);
  await press(page, 'Clear Select district');
  await search.click();
  await expect(page.getByText('Please select district')).toBeVisible();

  await press(page, 'Select district Select district');
  await press(page, 'NADIA');
  await press(page, 'Field workers Select a Field worker');
  await press(page, 'Tapan Mondal');
  await search.click();
  await expect(filings(page).first()).toContainText('Tapan Mondal');
  await expect(filings(page).filter({ hasNotText: 'Tapan Mondal' })).toHaveCount(0);

  // A state that was chosen in the other panel, but not searched with, doesn't count either.
  await expect(sheet(page, 'Others KXNF')).toBeHidden();
  await press(page, 'Search');
  await press(page, 'Select state Select');
  await press(page, 'ASSAM');
  await expect(page.getByRole('button', { name: 'Clear Select state' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(sheet(page, 'Others KXNF')).toBeHidden();
  await openFilter(page);
  await press(page, 'Clear Select district');
  await press(page, 'Select district Select district');
  await press(page, 'NADIA');
  await expect(page.getByRole('button', { name: 'Field workers Select' })).toBeVisible();
  const searched = page.waitForRequest(LIST);
  await search.click();
  const { searchParams } = new URL((await searched).url());
  expect([searchParams.get('kxnfState'), searchParams.get('userId')]).toEqual(['', null]);
});

test('a tap in the corner of a list reaches the card there', async ({ page }) => {
  await openFilings(page);
  const more = filings(page).nth(2).getByRole('button', { name: 'More details' });
  const middle = async () => {
    const { y, height } = (await more.boundingBox())!;
    return Math.round(y + height / 2);
  };
  const { width, height } = page.viewportSize()!;
  // "Scroll to top" lies there, hidden until the user scrolls up.
  const corner = { x: width - 48, y: height - 12 };
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, (await middle()) - corner.y);
  await expect.poll(middle).toBe(corner.y);
  await page.mouse.click(corner.x, corner.y);
  await expect(sheet(page, 'Member details - KXNF')).toBeVisible();
});
