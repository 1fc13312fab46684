import type { Page } from '@playwright/test';

import { seal } from '../local-service/protocol';
import { statusCode, type Member } from '../local-service/records';
import { samples } from '../local-service/registry';
import {
  correctionsOf,
  fileCorrection,
  reviewCorrection,
} from '../local-service/shared/corrections';
import { addressOf, findMember } from '../local-service/shared/members';
import {
  familyMerges,
  requestFamilyMerges,
  reviewMerges,
  serialMerges,
} from '../local-service/shared/merges';
import type { Store } from '../local-service/store';
import { changeRoles } from '../local-service/users';
import {
  cardOf,
  closeFilter,
  delay,
  expect,
  expectAccessible,
  goBack,
  hold,
  loseConnection,
  openFilter,
  openFromMenu,
  press,
  scrollTo,
  signIn,
  test,
  toast,
  userOf,
} from './kx';

const manage = (page: Page, text: string | number) =>
  cardOf(page, text).getByRole('button', { name: 'Manage' });

const pending = (page: Page, place: string) =>
  cardOf(page, place)
    .innerText()
    .then((text) => Number(text.replace(/\D/g, '')));

/** Signs in and opens the reviews of Nadia. Returns the count on its card. */
async function openReviews(page: Page, tab: string, user = 'district') {
  await signIn(page, user);
  await openFromMenu(page, 'Review Data');
  await page.getByRole('tab', { name: tab }).click();
  await expect(cardOf(page, 'NADIA')).toBeVisible();
  const waiting = await pending(page, 'NADIA');
  await cardOf(page, 'NADIA').getByRole('button').click();
  return waiting;
}

/** Goes back from the list of Nadia, and expects this count on its card. */
async function expectPending(page: Page, count: number) {
  await press(page, 'WEST BENGAL');
  await expect.poll(() => pending(page, 'NADIA')).toBe(count);
}

/** Collects the writes that the app sends from now on. */
function writes(page: Page) {
  const sent: string[] = [];
  page.on('request', (request) => {
    if (request.method() !== 'GET') sent.push(request.url());
  });
  return sent;
}

async function findForUpdate(page: Page, user: string, serial: number) {
  await signIn(page, user);
  await openFromMenu(page, 'Update');
  await page.getByPlaceholder('Enter serial number').fill(String(serial));
  await press(page, 'Search');
}

test('a worker corrects a record, a reviewer sees what is new and approves it', async ({
  page,
}) => {
  await findForUpdate(page, 'worker', samples.updatable);
  await press(page, 'Update');
  await page.getByRole('textbox', { name: "Suggested member's name" }).fill('Phanindra Das');
  await press(page, 'Next');
  await page.getByRole('button', { name: 'Dikshyarthi Status' }).click();
  await press(page, 'Inactive');
  await press(page, 'Next');
  await press(page, 'Next');
  await page.getByRole('textbox', { name: 'Comments*' }).fill('DIED IN MAY');
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('Member details updated successfully');

  const waiting = await openReviews(page, 'Update Data');
  await expectAccessible(page);
  await manage(page, samples.updatable).click();
  const sheet = page.getByRole('dialog', { name: 'Review updated data' });
  await expect(sheet.getByLabel('Before: Fanindra Nath Das')).toBeVisible();
  await expect(sheet.getByLabel('Changed to: Phanindra Das')).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Approve');
  await press(page, 'Yes, approve');
  await expect(toast(page, 'Record approved successfully')).toBeVisible();
  await expect(manage(page, samples.updatable)).toBeDisabled();
  await expectPending(page, waiting - 1);

  await findForUpdate(page, 'worker', samples.updatable);
  await expect(page.getByRole('article')).toContainText('DA Approved');
});

/** Fills several pages of Nadia's reviews, with 20 records each. */
function fileCorrections(store: Store) {
  const members = store.members.filter((member) => addressOf(member).district === 'NADIA');
  for (const member of members) {
    member.recordStatus = statusCode('Not Updated');
    fileCorrection(store, userOf(store, 'worker'), member, {});
  }
  return members;
}

const deciders: [who: string, decide: (page: Page, store: Store, member: Member) => unknown][] = [
  [
    'the reviewer decides',
    async (page, _, { memberKey }) => {
      await manage(page, memberKey).click();
      await approve(page);
      await expect(manage(page, memberKey)).toBeDisabled();
    },
  ],
  [
    'a colleague decides',
    (_, store, member) => reviewCorrection(store, userOf(store, 'state'), member, 'DA Approved'),
  ],
];
for (const [who, decide] of deciders) {
  test(`the next page skips no waiting record after ${who} some on this one`, async ({
    page,
    service: { store },
  }) => {
    const waiting = fileCorrections(store);
    await openReviews(page, 'Update Data');
    await expect(cardOf(page, waiting[0].memberKey)).toBeVisible();
    for (const member of waiting.slice(0, 2)) await decide(page, store, member);
    // The first record of page two has moved to page one, which is loaded already.
    await scrollTo(page, cardOf(page, waiting[20].memberKey), 500);
  });
}

test('a list scrolled to its end on a slow line shows the next page, and requests no further one', async ({
  page,
  service: { store },
}) => {
  const waiting = fileCorrections(store);
  await openReviews(page, 'Update Data');
  await expect(cardOf(page, waiting[0].memberKey)).toBeVisible();
  const asked: string[] = [];
  page.on('request', (request) => {
    if (/members.updated.*pageNo=[^1]/.test(request.url())) asked.push(request.url());
  });
  await delay(page, '**/members/updated?*');
  await page.mouse.move(200, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    expect(asked).toHaveLength(1);
  }).toPass();
  // To the very end, where grey cards stand for the next page.
  await page.mouse.wheel(0, 3000);
  await expect(cardOf(page, waiting[20].memberKey)).toBeInViewport();
  await page.waitForTimeout(2000);
  expect(asked).toHaveLength(1);
});

async function reject(page: Page) {
  await press(page, 'Reject');
  await page.getByRole('checkbox', { name: 'Wrong PIN code' }).click();
  await press(page, 'Yes, reject');
}

async function approve(page: Page) {
  await press(page, 'Approve');
  await press(page, 'Yes, approve');
}

test('a reviewer neither overrides a colleague’s decision nor approves changes he hasn’t seen', async ({
  page,
  other,
  service: { store },
}) => {
  const { updatable, updatedByAnother } = samples;
  const file = (permanentAddressLine1: string) =>
    fileCorrection(store, userOf(store, 'worker'), findMember(store, updatable), {
      permanentAddressLine1,
    });
  file('1, STATION ROAD');
  await openReviews(page, 'Update Data');
  await openReviews(other, 'Update Data', 'state');
  for (const serial of [updatable, updatedByAnother]) {
    await manage(other, serial).click();
    await reject(other);
    await expect(manage(other, serial)).toBeDisabled();
    await expect(cardOf(other, serial)).toContainText('Member statusRejected');
  }
  file('2, COLLEGE PARA');

  await manage(page, updatedByAnother).click();
  await approve(page);
  await expect(toast(page, 'reviewed: DA Rejected. Nothing was sent')).toBeVisible();
  await expect(cardOf(page, updatedByAnother)).toContainText('DA Rejected');
  await expect(manage(page, updatedByAnother)).toBeDisabled();

  await manage(page, updatable).click();
  await expect(page.getByText('1, STATION ROAD')).toBeVisible();
  await approve(page);
  await expect(toast(page, 'changed meanwhile. Nothing was sent')).toBeVisible();
  await expect(page.getByText('2, COLLEGE PARA')).toBeVisible();
  await approve(page);
  await expect(manage(page, updatable)).toBeDisabled();
  expect(findMember(store, updatable).recordStatus).toBe(statusCode('DA Approved'));
});

test('a decision whose answer was lost is neither sent again nor replaced by its opposite', async ({
  page,
  service: { store },
}) => {
  const serial = samples.updatedByAnother;
  await openReviews(page, 'Update Data');
  await manage(page, serial).click();
  const decision = `**/members/updated/${serial}`;
  const reconnect = await loseConnection(page, decision, '**/members/updated?*');
  await approve(page);
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await press(page, 'No, cancel');
  await reject(page);
  await expect(toast(page, 'Not sent again')).toBeVisible();
  await reconnect();
  await press(page, 'Yes, reject');
  await expect(page.getByText('Your changes were not sent')).toBeVisible();
  await press(page, 'OK');
  await expect(toast(page, 'This record has been reviewed: DA Approved')).toBeVisible();
  await expect(manage(page, serial)).toBeDisabled();
  await expect(cardOf(page, serial)).toContainText('DA Approved');
  const reviews = correctionsOf(store, findMember(store, serial)).at(-1)!.reviews;
  expect(reviews.map(({ status }) => status)).toEqual(['DA Approved']);
});

test('a review of a merge request isn’t sent if others have extended or decided it meanwhile', async ({
  page,
  service: { store },
}) => {
  await openReviews(page, 'FC Merge data');
  const request = page.getByRole('article').first();
  const into = Number(/\d{6}/.exec(await request.innerText())![0]);
  await request.getByRole('button', { name: 'Manage' }).click();
  await press(page, 'Reject');
  await page.getByRole('textbox', { name: 'Add Comments*' }).fill('Another person');
  const ofMember = () => familyMerges(store).filter((one) => one.into === into);
  const memberCode = findMember(store, samples.linked).memCode!;
  requestFamilyMerges(store, userOf(store, 'worker'), [
    { into, memberCode, comments: 'HER OLD ONE' },
  ]);
  await press(page, 'Yes, reject');
  await expect(toast(page, 'changed meanwhile. Nothing was sent')).toBeVisible();
  await expect(page.getByText('HER OLD ONE')).toBeVisible();

  await press(page, 'Reject');
  await page.getByRole('textbox', { name: 'Add Comments*' }).fill('Another person');
  reviewMerges(store, userOf(store, 'state'), ofMember(), true, 'Same person');
  await press(page, 'Yes, reject');
  await expect(toast(page, 'has been reviewed. Nothing was sent')).toBeVisible();
  await expect(request.getByRole('button', { name: 'Manage' })).toBeDisabled();
});

for (const [tab, merges] of [
  ['FC Merge data', familyMerges],
  ['SL Merge Review', serialMerges],
] as const) {
  test(`a request that a colleague decided before it was opened is not decided again: ${tab}`, async ({
    page,
    service: { store },
  }) => {
    await openReviews(page, tab);
    const request = page.getByRole('article').first();
    const into = Number(/\d{6}/.exec(await request.innerText())![0]);
    const ofMember = merges(store).filter((one) => one.into === into);
    reviewMerges(store, userOf(store, 'state'), ofMember, true, 'Same person');
    const sent = writes(page);
    await request.getByRole('button', { name: 'Manage' }).click();
    await press(page, 'Reject');
    await page.getByRole('textbox', { name: 'Add Comments*' }).fill('Another person');
    await press(page, 'Yes, reject');
    await expect(toast(page, 'has been reviewed. Nothing was sent')).toBeVisible();
    await expect(request.getByRole('button', { name: 'Manage' })).toBeDisabled();
    expect(sent).toEqual([]);
  });
}

test('a reason typed for a rejection is still there when it is refused', async ({ page }) => {
  await openReviews(page, 'Update Data');
  await manage(page, samples.updatedByAnother).click();
  await press(page, 'Reject');
  await press(page, 'Yes, reject');
  await expect(toast(page, 'Please select at least one reason to proceed')).toBeVisible();

  await press(page, 'Reject');
  await page.getByRole('checkbox', { name: 'Wrong PIN code' }).click();
  await page.getByRole('checkbox', { name: 'Others' }).click();
  await page.getByPlaceholder('Add comments').fill('Moved to Patna');
  const decision = `**/members/updated/${samples.updatedByAnother}`;
  await page.route(decision, (route) =>
    route.fulfill({ status: 409, json: { message: 'Another reviewer is at it' } }),
  );
  await press(page, 'Yes, reject');
  await expect(toast(page, 'Another reviewer is at it')).toBeVisible();
  await expect(page.getByPlaceholder('Add comments')).toHaveValue('Moved to Patna');
  await page.unroute(decision);

  const sent = writes(page);
  await page.getByRole('button', { name: 'Yes, reject' }).dblclick();
  await expect(manage(page, samples.updatedByAnother)).toBeDisabled();
  expect(sent).toHaveLength(1);
});

test('a press on the state whose counts are on screen loads them again', async ({
  page,
  service: { store },
}) => {
  await signIn(page, 'district');
  await openFromMenu(page, 'Review Data');
  await expect(cardOf(page, 'NADIA')).toBeVisible();
  const waiting = await pending(page, 'NADIA');
  const member = findMember(store, samples.updatedByAnother);
  reviewCorrection(store, userOf(store, 'state'), member, 'DA Approved');
  await expectPending(page, waiting - 1);
});

test('a tap on an earlier update opens it, and one anywhere on it closes it', async ({
  page,
  service: { store },
}) => {
  const member = findMember(store, samples.updatable);
  const file = () => fileCorrection(store, userOf(store, 'worker'), member, {});
  file();
  reviewCorrection(store, userOf(store, 'district'), member, 'DA Rejected');
  file();
  await openReviews(page, 'Update Data');
  await cardOf(page, samples.updatable).getByRole('button', { name: '1', exact: true }).click();
  const details = page.getByText('Dikshyarthi Status');
  await press(page, 'Update History for cycle 1');
  await expect(details).toBeVisible();
  await expectAccessible(page);
  await details.click();
  await expect(details).toBeHidden();
});

test('a reviewer who has found a record outside his area can search again, or return to his area', async ({
  page,
  service: { store },
}) => {
  const reviewer = userOf(store, 'district');
  const [role] = reviewer.roles;
  changeRoles(reviewer, [{ ...role, level: 'SPECIAL LEVEL', state: 'ASSAM', district: 'CACHAR' }]);
  await signIn(page, 'district');
  await openFromMenu(page, 'Review Data');
  const withoutState = samples.updatable;
  const ofAnotherState = samples.updatedByAnother;
  const ways: [(() => Promise<void>) | null, serial: number][] = [
    [() => press(page, 'INDIA'), withoutState],
    [() => goBack(page), withoutState],
    [null, withoutState],
    [() => press(page, 'WEST BENGAL'), ofAnotherState],
    [() => goBack(page), ofAnotherState],
  ];
  for (const [leave, serial] of ways) {
    // The search gets no focus if it is opened again before it has closed.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await press(page, 'Search by serial no.');
    const box = page.getByPlaceholder('Enter serial number');
    // The focus selects the former number, which the first key then replaces.
    await expect(box).toBeFocused();
    await box.pressSequentially(String(serial));
    await press(page, 'Search');
    await expect(cardOf(page, serial)).toBeVisible();
    await leave?.();
    if (leave) await expect(cardOf(page, 'CACHAR')).toBeVisible();
  }
  await press(page, 'Search by serial no.');
  await page.getByPlaceholder('Enter serial number').fill(String(withoutState));
  await press(page, 'Search');
  await manage(page, withoutState).click();
  await expect(page.getByRole('button', { name: 'Check', exact: true })).toBeVisible();
});

test('what a reviewer has corrected stays when a colleague changes the record meanwhile', async ({
  page,
  service: { store },
}) => {
  const member = findMember(store, samples.updatedByAnother);
  await signIn(page);
  await openFromMenu(page, 'Review Data');
  await press(page, 'Search by serial no.');
  await page.getByPlaceholder('Enter serial number').fill(String(samples.updatedByAnother));
  await press(page, 'Search');
  await manage(page, samples.updatedByAnother).click();
  const address = page.getByRole('textbox', { name: 'House No./Street/Village' }).first();
  await address.fill('14, COLLEGE PARA');
  await address.press('Enter');
  member.presentAddressLine1 = '3, TANK ROAD';
  await press(page, 'Check');
  await press(page, 'Yes, check');
  await expect(toast(page, 'This record was changed meanwhile. Nothing was sent.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Yes, check' })).toBeHidden();
  await expect(address).toHaveValue('14, COLLEGE PARA');
  await expect(page.getByRole('button', { name: 'Approve' })).toBeHidden();
  await press(page, 'Check');
  await press(page, 'Yes, check');
  await expect(toast(page, 'Record checked successfully')).toBeVisible();
  expect(member).toMatchObject({
    permanentAddressLine1: '14, COLLEGE PARA',
    presentAddressLine1: '3, TANK ROAD',
  });
});

test('a super user who has corrected a record can mark it as checked, but not approve it', async ({
  page,
  service: { store },
}) => {
  findMember(store, samples.updatedByAnother).presentAddressLine1 = 'C/O MADAN ROY, '.repeat(30);
  await signIn(page);
  await openFromMenu(page, 'Review Data');
  await press(page, 'Search by serial no.');
  await press(page, 'Search');
  await expect(toast(page, 'Please enter a search input')).toBeVisible();
  await page.getByPlaceholder('Enter serial number').fill(String(samples.updatedByAnother));
  await press(page, 'Search');
  await expect(page.getByRole('button', { name: 'NADIA' })).toHaveAttribute('aria-current', 'page');

  // A state that is picked in the filter, but not applied, must not affect the record.
  await openFilter(page);
  await page.getByRole('button', { name: 'State WEST BENGAL' }).click();
  await press(page, 'ASSAM');
  await closeFilter(page);
  await manage(page, samples.updatedByAnother).click();

  await press(page, samples.family);
  const family = page.getByRole('dialog', { name: 'Family Code Details' });
  await expect(family.getByText(/^• Bimal\(\d/)).toBeVisible();
  await page.mouse.click(5, 5);
  await family.getByRole('button', { name: 'Close' }).last().click();

  const address = page.getByRole('textbox', { name: 'House No./Street/Village' }).first();
  const longAddress = page.getByRole('textbox', { name: 'House No./Street/Village' }).last();
  expect(await longAddress.evaluate((box) => box.scrollHeight - box.clientHeight)).toBe(0);
  await address.fill('14, COLLEGE PARA #2');
  await expect(address).toHaveValue('12, STATION ROAD, KRISHNAGAR');
  await address.fill('14, COLLEGE\nPARA');
  await expect(page.getByRole('button', { name: 'Check', exact: true })).toBeHidden();
  await address.press('Enter');
  await expect(page.getByRole('button', { name: 'Check', exact: true })).toBeVisible();
  await expect(address).toHaveValue('14, COLLEGE\nPARA');
  await page.getByRole('textbox', { name: 'Suggested Ritwik Name' }).fill('Dil');
  await page.getByRole('button', { name: 'Dilip Chandra Bhattacharya' }).click();
  await expect(page.getByRole('button', { name: 'Check', exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Approve' })).toBeHidden();
  await page.keyboard.press('Escape');
  await expect(page.getByText('What you have filled in will be lost')).toBeVisible();
  await press(page, 'No, cancel');
  await press(page, 'Check');
  const checking = page.waitForRequest('**/skipped-members');
  const send = await hold(page, '**/skipped-members');
  await press(page, 'Yes, check');
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await expect(page.getByText('This is still on its way')).toBeVisible();
  send();
  expect((await checking).postDataJSON()).toMatchObject({
    memKey: samples.updatedByAnother,
    uiState: 'WEST BENGAL',
    permanentAddressLine1: '14, COLLEGE PARA',
    suggestedRitwikCode: samples.ritwik,
  });
  await expect(manage(page, samples.updatedByAnother)).toBeDisabled();

  await openFromMenu(page, 'Update');
  await page.getByPlaceholder('Enter serial number').fill(String(samples.updatedByAnother));
  await press(page, 'Search');
  await expect(page.getByRole('article')).toContainText('14, COLLEGE PARA');
});

for (const tab of ['FC Merge data', 'SL Merge Review']) {
  test(`a request can be approved in part: ${tab}`, async ({ page }) => {
    const waiting = await openReviews(page, tab);
    const request = page.getByRole('article').first();
    await request.getByRole('button', { name: 'Manage' }).click();
    await expectAccessible(page);
    await press(page, 'Approve fully/partially');
    const approve = page.getByRole('button', { name: 'Approve selected & merge' });
    await page.getByRole('textbox', { name: 'Add Comments*' }).fill('Same person');
    await expect(approve).toBeDisabled();
    await page.getByRole('checkbox').first().click();
    await expectAccessible(page);

    const sent = writes(page);
    await approve.dblclick();
    await expect(toast(page, 'Merge reviewed successfully')).toBeVisible();
    expect(sent).toHaveLength(1);
    await expect(request.getByRole('button', { name: 'Manage' })).toBeDisabled();
    await expectPending(page, waiting - 1);
  });
}

for (const [tab, details, data] of [
  ['FC Merge data', '**/merged-family-codes/*', []],
  ['SL Merge Review', '**/merge-review-details?*', {}],
] as const) {
  test(`a request of "${tab}" whose details are empty can be rejected`, async ({ page }) => {
    await openReviews(page, tab);
    await page.route(details, (route) => route.fulfill({ body: seal({ data }) }));
    const manageFirst = page.getByRole('button', { name: 'Manage' }).first();
    await manageFirst.click();
    await press(page, 'Reject');
    await page.getByRole('textbox', { name: 'Add Comments*' }).fill('No such family');
    await press(page, 'Yes, reject');
    await expect(toast(page, 'Merge reviewed successfully')).toBeVisible();
    await expect(manageFirst).toBeDisabled();
  });
}

test('the loading of a merge request stops when the district changes', async ({ page }) => {
  await signIn(page);
  await openFromMenu(page, 'Review Data');
  await page.getByRole('tab', { name: 'FC Merge data' }).click();
  await cardOf(page, 'WEST BENGAL').getByRole('button').click();
  await cardOf(page, 'NADIA').getByRole('button').click();
  await page.route('**/merged-family-codes/*', () => {});
  await page.getByRole('button', { name: 'Manage' }).first().click();

  await openFilter(page);
  await page.getByRole('button', { name: 'District NADIA' }).click();
  await press(page, 'KOLKATA');
  const dropped = page.waitForEvent('requestfailed', (request) =>
    request.url().includes('/merged-family-codes/'),
  );
  await press(page, 'Submit');
  await dropped;
});
