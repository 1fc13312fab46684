import type { Page, Route } from '@playwright/test';

import { samples } from '../local-service/registry';
import { corrections, reviewCorrection } from '../local-service/shared/corrections';
import { findMember as findRecord } from '../local-service/shared/members';
import type { Store } from '../local-service/store';
import {
  expect,
  expectAccessible,
  goBack,
  loseConnection,
  openFromMenu,
  press,
  signIn,
  test,
  toast,
  userOf,
} from './kx';

const field = (page: Page, name: string) => page.getByRole('textbox', { name }).first();

const step = (page: Page, title: string) => page.getByRole('heading', { name: title });

async function findMember(page: Page, serial: number) {
  await page.getByPlaceholder('Enter serial number').fill(String(serial));
  await press(page, 'Search');
}

async function openForm(page: Page, serial: number) {
  await signIn(page);
  await openFromMenu(page, 'Update');
  await findMember(page, serial);
  await press(page, 'Update');
  await expect(step(page, 'Personal information')).toBeVisible();
}

async function chooseStatus(page: Page, status: 'Active' | 'Inactive') {
  // The second click must neither close the sheet nor choose from it.
  await page.getByRole('button', { name: 'Dikshyarthi Status' }).dblclick();
  await press(page, status);
}

/** The shortest way to the end of the form: for a deceased member it requires nothing else. */
async function fillForDeceased(page: Page) {
  await press(page, 'Next');
  await chooseStatus(page, 'Inactive');
  await press(page, 'Next');
  await press(page, 'Next');
  await field(page, 'Comments*').fill('DIED IN MAY');
}

/** Loses the connection during the next correction, so that the app can't look it up either. */
const loseCorrection = (page: Page) =>
  loseConnection(page, `**/api/v1/members/${samples.updatable}`, '**/membersSearch');

function rejectCorrection(store: Store, reason?: string) {
  const member = store.members.find(({ memberKey }) => memberKey === samples.updatable)!;
  reviewCorrection(store, userOf(store, 'district'), member, 'DA Rejected', reason);
}

async function pickFromFamily(page: Page, name: string) {
  await page.getByRole('radio', { name }).click();
  await press(page, 'Proceed');
}

test('a worker corrects a record in every step and finds the correction in it', async ({
  page,
}) => {
  await openForm(page, samples.updatable);
  await expectAccessible(page);

  await field(page, "Suggested member's name").fill('Phanindra N. Das');
  await expect(field(page, "Suggested member's name")).toHaveValue('Phanindra N Das');
  await field(page, "Suggested ritwik's name").fill('sar');
  await page
    .getByRole('button', { name: /Sarkar\(/ })
    .first()
    .click();
  await press(page, 'Next');

  await chooseStatus(page, 'Active');
  await field(page, 'Family code*').fill(samples.family);
  await pickFromFamily(page, 'Phanindra Das');
  await expectAccessible(page);
  await press(page, 'Next');

  await field(page, 'Complete address*').fill('14, COLLEGE PARA, KRISHNAGAR');
  await field(page, 'Landmark*').fill('NEAR WATER TANK');
  await page.getByRole('button', { name: 'Post Office*' }).first().click();
  await press(page, 'GHURNI');
  await page.getByRole('checkbox', { name: 'Same as permanent address' }).click();
  await expectAccessible(page);
  await press(page, 'Next');

  await page.getByPlaceholder('Type any SPR/ADJ/JK name').fill('das');
  await page.getByRole('button', { name: /Das\(/ }).first().click();
  await field(page, 'Comments*').fill('VISITED AT HOME');
  await expectAccessible(page);
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('Member details updated successfully');
  await press(page, 'Track now');
  await expect(page.getByRole('heading', { name: 'Work History' })).toBeVisible();

  await press(page, 'Back');
  await findMember(page, samples.updatable);
  await expect(page.getByRole('article')).toContainText('14, COLLEGE PARA, KRISHNAGAR');
  await expect(page.getByRole('button', { name: 'Updated' })).toBeDisabled();
});

const faults: [
  name: string,
  serial: number,
  fail: (route: Route) => Promise<void>,
  message: string,
][] = [
  [
    'the connection is lost',
    samples.abroad,
    (route) => route.abort(),
    'Unable to reach the server',
  ],
  [
    'the service refuses it',
    samples.sparse,
    (route) => route.fulfill({ status: 409, json: { message: 'This record is in approval' } }),
    'This record is in approval',
  ],
];
for (const [name, serial, fail, message] of faults) {
  test(`a correction can be sent again after ${name}`, async ({ page }) => {
    await openForm(page, serial);
    await fillForDeceased(page);

    const filing = `**/api/v1/members/${serial}`;
    await page.route(filing, fail);
    await press(page, 'Submit');
    await expect(toast(page, message)).toBeVisible();
    // The toast stays above the buttons.
    const told = (await toast(page, message).boundingBox())!;
    const submit = (await page.getByRole('button', { name: 'Submit' }).boundingBox())!;
    expect(told.y + told.height).toBeLessThan(submit.y);
    await expect(field(page, 'Comments*')).toHaveValue('DIED IN MAY');

    await page.unroute(filing);
    const sent: string[] = [];
    page.on('request', (request) => {
      if (request.method() === 'PATCH') sent.push(request.url());
    });
    await page.getByRole('button', { name: 'Submit' }).dblclick();
    await expect(page.getByRole('status')).toHaveText('Member details updated successfully');
    expect(sent).toHaveLength(1);
  });
}

test('a correction is filed once if its answer is lost, and later edits aren’t reported as filed', async ({
  page,
  service,
}) => {
  const filed = () =>
    corrections(service.store)
      .filter(({ memberKey }) => memberKey === samples.updatable)
      .map((correction) => correction.filed.comments);
  const before = filed();
  await openForm(page, samples.updatable);
  await fillForDeceased(page);
  await field(page, 'Comments*').fill('DIED IN MAY');
  const reconnect = await loseCorrection(page);
  await press(page, 'Submit');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await press(page, 'Submit');
  await expect(toast(page, 'Not sent again')).toBeVisible();
  await reconnect();
  await field(page, 'Comments*').fill('DIED IN JUNE');
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('The correction is filed as it was first sent');
  expect(filed()).toEqual([...before, 'DIED IN MAY']);
});

test('a correction whose answer was lost is not filed again if it has been rejected meanwhile', async ({
  page,
  service: { store },
}) => {
  await openForm(page, samples.updatable);
  await fillForDeceased(page);
  const reconnect = await loseCorrection(page);
  await press(page, 'Submit');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  rejectCorrection(store, 'Seen in June');
  await reconnect();
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText(
    'The correction had arrived, and has been rejected since',
  );
  await press(page, 'Track now');
  await expect(page.getByRole('article').first()).toContainText('Seen in June');
});

test('a new correction after a rejection isn’t reported as filed if it never arrived', async ({
  page,
  service: { store },
}) => {
  const filed = () =>
    corrections(store).filter(({ memberKey }) => memberKey === samples.updatable).length;
  const before = filed();
  await openForm(page, samples.updatable);
  await fillForDeceased(page);
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('Member details updated successfully');
  await page.keyboard.press('Escape');
  rejectCorrection(store);

  await press(page, 'Step 4 of 4');
  await field(page, 'Comments*').fill('DIED IN JUNE');
  const filing = `**/api/v1/members/${samples.updatable}`;
  await page.route(filing, (route) => route.abort());
  await press(page, 'Submit');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await expect(field(page, 'Comments*')).toHaveValue('DIED IN JUNE');
  await page.unroute(filing);
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('Member details updated successfully');
  expect(filed()).toBe(before + 2);
});

test('a filed correction can be changed until it is approved, after which nothing is sent', async ({
  page,
  service: { store },
}) => {
  const member = findRecord(store, samples.updatable);
  const mend = async (comments: string) => {
    await page.keyboard.press('Escape');
    await press(page, 'Step 4 of 4');
    await field(page, 'Comments*').fill(comments);
    await press(page, 'Submit');
  };
  await openForm(page, samples.updatable);
  await fillForDeceased(page);
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('Member details updated successfully');
  await mend('DIED IN JUNE');
  await expect(page.getByRole('status')).toHaveText('Member details updated successfully');
  expect(member.comments).toBe('DIED IN JUNE');

  const filing = `**/api/v1/members/${samples.updatable}`;
  await page.route(filing, (route) => route.abort());
  await mend('DIED IN JULY');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await page.unroute(filing);
  reviewCorrection(store, userOf(store, 'district'), member, 'DA Approved');
  await press(page, 'Submit');
  await expect(toast(page, 'Nothing was sent')).toBeVisible();
  expect(member.comments).toBe('DIED IN JUNE');
});

test('a family member whose name differs is linked only after the user confirms it', async ({
  page,
}) => {
  await openForm(page, samples.rejected);
  await press(page, 'Step 4 of 4');
  await expect(step(page, 'Remarks')).toBeVisible();
  await press(page, 'Submit');
  await expect(step(page, 'Initiation information')).toBeVisible();
  await expect(page.getByText('Familycode is required')).toBeVisible();

  const code = field(page, 'Family code*');
  await code.fill(samples.family);
  await pickFromFamily(page, 'Bimal');
  await expect(toast(page, 'This person has never deposited')).toBeVisible();
  await press(page, 'Verify family code');
  await pickFromFamily(page, 'Kamala Das');
  await press(page, 'No, cancel');
  await press(page, 'Next');
  await expect(page.getByText('Please verify FC')).toBeVisible();

  await press(page, 'Verify family code');
  await pickFromFamily(page, 'Kamala Das');
  await press(page, 'Yes, Continue');
  await expect(page.getByText('Please verify FC')).toBeHidden();
  await code.fill(samples.family.slice(1));
  await press(page, 'Next');
  await expect(page.getByText('Please verify FC')).toBeVisible();
});

test('an unknown PIN code clears the state that was filled in before', async ({ page }) => {
  await openForm(page, samples.linked);
  await press(page, 'Next');
  await chooseStatus(page, 'Active');
  await press(page, 'Next');
  const state = page.getByRole('button', { name: 'STATE*' }).first();
  await expect(state).toHaveText('WEST BENGAL');

  await field(page, 'PINCODE*').fill('999999');
  await expect(page.getByText('No place has this PINCODE')).toBeVisible();
  await press(page, 'Next');
  await expect(page.getByText('State is required').first()).toBeVisible();

  await field(page, 'PINCODE*').fill('785001');
  await expect(state).toHaveText('ASSAM');
  await expect(page.getByRole('button', { name: 'Post Office*' }).first()).toHaveText('JORHAT');
});

test('Enter pressed twice on "Next" opens the last step, and files nothing', async ({
  page,
  service: { store },
}) => {
  await openForm(page, samples.updatable);
  await fillForDeceased(page);
  const filed = corrections(store).length;
  await press(page, 'Previous');
  await expect(step(page, 'Address Information')).toBeVisible();
  const next = page.getByRole('button', { name: 'Next' });
  // Wait for the button: right after "Previous" it ignores presses.
  await next.click({ trial: true });
  await next.focus();
  await page.keyboard.press('Enter');
  await page.keyboard.press('Enter');
  await expect(field(page, 'Comments*')).toHaveValue('DIED IN MAY');
  // A correction would arrive within this time.
  await page.waitForTimeout(1000);
  expect(corrections(store).length).toBe(filed);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('status')).toHaveText('Member details updated successfully');
});

test('a half-filled form is still there after a look at the work history', async ({ page }) => {
  await openForm(page, samples.linked);
  await field(page, "Suggested member's name").fill('Phanindra');
  await press(page, 'Next');
  await press(page, 'Work history');
  await expect(page.getByRole('heading', { name: 'Work History' })).toBeVisible();
  await press(page, 'Back');
  await expect(step(page, 'Initiation information')).toBeVisible();
  await press(page, 'Previous');
  await expect(field(page, "Suggested member's name")).toHaveValue('Phanindra');

  await press(page, 'Quit');
  await press(page, 'No, cancel');
  await expect(field(page, "Suggested member's name")).toHaveValue('Phanindra');
  await goBack(page);
  await press(page, 'Yes, leave');
  await expect(page.getByText('Search member to update')).toBeVisible();
});

test('a half-filled form doesn’t prevent a forced sign-out', async ({ page, service }) => {
  await openForm(page, samples.rejected);
  await field(page, "Suggested member's name").fill('Phanindra');
  await press(page, 'Next');
  service.endTokens();
  await field(page, 'Family code').fill(String(samples.family));
  await expect(field(page, 'Password*')).toBeVisible();
});
