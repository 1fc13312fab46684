import type { Page, WebSocketRoute } from '@playwright/test';

import { statusCode } from '../local-service/records';
import { samples } from '../local-service/registry';
import { findMember } from '../local-service/shared/members';
import { reaches } from '../local-service/shared/reaches';
import { userName } from '../local-service/shared/staff';
import { recordVisit, visits } from '../local-service/shared/visits';
import {
  addToWishlist,
  createWishlist,
  deleteWishlist,
  wishlistItems,
  wishlists,
} from '../local-service/shared/wishlists';
import type { Store } from '../local-service/store';
import {
  cardOf,
  closeFilter,
  delay,
  expect,
  expectAccessible,
  goBack,
  hold,
  loseAnswer,
  loseConnection,
  openFilter,
  openFromMenu,
  press,
  routeNext,
  scrollTo,
  serialAtTop,
  signIn,
  tapTwice,
  test,
  toast,
  userOf,
} from './kx';

/** The PIN code of Fanindra Nath Das, who waits for a visit. */
const PIN = '741101';

/** The request for all members. A smaller one only asks where the last of them stands now. */
const WHOLE_STREET = /fetchStagnantData.*pageLimit=5000/;

const inCard = (page: Page, name: string, button: string) =>
  cardOf(page, name).getByRole('button', { name: button, exact: true });

/** A button of the sheet or panel on top. */
const inLayer = (page: Page, button: string) =>
  page.getByRole('dialog').last().getByRole('button', { name: button, exact: true });

/** Closes the success panel of a visit. */
async function finish(page: Page) {
  await press(page, 'Done');
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/** Goes from the menu to the stagnant members of the PIN code. */
async function openStreet(page: Page) {
  await openFromMenu(page, 'Print & Monitor', 'Datum');
  await press(page, 'NADIA');
  await cardOf(page, PIN).getByRole('button').click();
  await expect(cardOf(page, 'Fanindra Nath Das')).toBeVisible();
}

async function showVisited(page: Page) {
  await openFilter(page);
  await page.getByRole('button', { name: /^Filter by view type/ }).click();
  await press(page, 'Visited data');
  await press(page, 'Submit');
}

/** Signs in, and opens the start of a new visit to a member who was visited before. */
async function openNewVisit(page: Page) {
  await signIn(page, 'worker');
  await openStreet(page);
  await showVisited(page);
  await inCard(page, 'Fanindra Nath Das', 'Visit history').click();
  await page.getByRole('radio', { name: 'Add details' }).click();
}

/** Finds the member in his family, and begins his visit. */
async function findPerson(page: Page, name: string) {
  await page.getByLabel('Family code:').fill('500000000000');
  await press(page, 'Verify FC');
  await expect(toast(page, 'Family code found')).toBeVisible();
  await page.getByRole('radio', { name: 'Bimal, 0' }).click();
  await expect(toast(page, 'This person has never deposited')).toBeVisible();
  await page.getByRole('radio', { name }).click();
  await press(page, 'Proceed to visit');
}

async function fillVisit(page: Page, comment: string) {
  await page.getByRole('button', { name: /^Feedback category/ }).click();
  await page.getByRole('checkbox', { name: 'Nobody at home' }).click();
  await press(page, 'Done');
  await page.getByLabel('Contact Info.*').fill('9876543210');
  await page.getByLabel('Add comments*').fill(comment);
}

async function makeWishlist(page: Page, name: string) {
  await press(page, 'Create new');
  await page.getByPlaceholder('Enter a wishlist name').fill(name);
  await press(page, 'Create');
  await expect(toast(page, 'Wishlist created')).toBeVisible();
}

async function takeInto(page: Page, member: string, wishlist: string) {
  await page.getByRole('radio', { name: wishlist }).click();
  await inLayer(page, 'Add to wishlist').click();
  await expect(cardOf(page, member)).toBeHidden();
}

test('a worker adds a member to a wishlist, records a visit and edits it', async ({
  page,
  service,
}) => {
  findMember(service.store, samples.updatable).recordStatus = statusCode('Not Updated');
  await signIn(page, 'worker');
  await openStreet(page);
  await expectAccessible(page);
  await inCard(page, 'Fanindra Nath Das', 'Add to wishlist').click();
  await makeWishlist(page, 'Monday');
  await takeInto(page, 'Fanindra Nath Das', 'Monday');

  await press(page, 'Wishlists');
  await expect(page.getByRole('tab', { name: 'Not updated' })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  await inCard(page, 'Monday', 'View').click();
  await page.getByPlaceholder('Search by name').fill(String(samples.updatable));
  await page.keyboard.press('Enter');
  await inCard(page, 'Fanindra Nath Das', 'Visit').click();
  // The screen opens with the visits of colleagues, not with a new one.
  await page.getByRole('radio', { name: 'Add details' }).click();
  await press(page, 'I don’t a have family code');
  await page.getByLabel('Add comments*').fill('Wants to be called');
  await inLayer(page, 'Close').click();
  await findPerson(page, 'Phanindra Das');

  await press(page, 'Submit');
  await expect(page.getByText('Mobile number should be 10 digits')).toBeVisible();
  await page.getByRole('button', { name: /^Feedback category/ }).click();
  await page.getByRole('checkbox', { name: 'Address changed' }).click();
  await press(page, 'Done');
  await page.getByLabel('Contact Info.*').fill('9876543210');
  await expect(page.getByLabel('Add comments*')).toHaveValue('Wants to be called');
  await expectAccessible(page);
  await press(page, 'Submit');
  await expect(page.getByText('The Info has submmited successfully!')).toBeVisible();
  await finish(page);
  await expect(cardOf(page, 'Wants to be called')).toContainText('Tapan Mondal');

  const visit = visits(service.store).at(-1)!;
  expect(visit.report).toMatchObject({ latitude: '22.57', phlMemCode: '5000000001' });
  Object.assign(visit.report, { sealedByService: 'x1' });

  await press(page, 'Refresh');
  await press(page, 'Edit');
  await page.getByLabel('Current Address').fill('14, college para');
  await page.getByRole('button', { name: /^Feedback category/ }).click();
  await expect(page.getByRole('checkbox', { name: 'Address changed' })).toBeChecked();
  await press(page, 'Done');
  await page.getByLabel('Add comments*').fill('Was called');
  const edit = page.waitForRequest('**/updateVisitData');
  await press(page, 'Re-submit');
  expect((await edit).postDataJSON()).toMatchObject({ sealedByService: 'x1', latitude: '22.57' });
  await finish(page);
  await expect(cardOf(page, 'Was called')).toContainText('14, college para');
  await cardOf(page, 'Was called').getByText('9876543210').click();
  await press(page, 'Yes, view contact');
  // One for the number in the visit, and one for the member's own.
  await expect(page.getByRole('button', { name: 'call now' })).toHaveCount(2);
  await inLayer(page, 'Close').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await press(page, 'Close');
  await expect(inCard(page, 'Fanindra Nath Das', 'Visited')).toBeDisabled();
});

test('a visit that could not be sent stays, and is stored once', async ({
  page,
  service,
  context,
}) => {
  await signIn(page, 'worker');
  await openStreet(page);
  await showVisited(page);
  await inCard(page, 'Fanindra Nath Das', 'Visit').click();
  await page.getByRole('radio', { name: 'Add details' }).click();
  await press(page, 'I don’t a have family code');
  await fillVisit(page, 'Try in the evening');

  const mine = () =>
    visits(service.store).filter(({ report }) => report.comments === 'Try in the evening');
  await context.setOffline(true);
  await press(page, 'Submit');
  await expect(page.getByRole('button', { name: 'Submit', exact: true })).toBeEnabled();
  await expect(page.getByLabel('Add comments*')).toHaveValue('Try in the evening');
  expect(mine()).toEqual([]);

  // The user closes the form by mistake. When it opens again, it is still filled in.
  await inLayer(page, 'Close').click();
  await context.setOffline(false);
  await press(page, 'I don’t a have family code');
  await expect(toast(page, 'Unable to reach the server')).toBeHidden();
  // The connection is lost before the answer comes, and stays lost for a while.
  const reconnect = await loseConnection(page, '**/addVisitData', '**/fetchVisitHistory?*');
  await page.getByLabel('Add comments*').fill('Try at noon');
  await press(page, 'Submit');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await reconnect();
  await page.getByLabel('Add comments*').fill('Try in the evening');
  const send = await hold(page, '**/updateVisitData');
  await page.getByRole('button', { name: 'Submit', exact: true }).dblclick();
  await inLayer(page, 'Close').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  send();
  await expect(page.getByText('The Info has submmited successfully!')).toBeVisible();
  expect(mine()).toHaveLength(1);
  await finish(page);
  await press(page, 'Close');
  await expect(inCard(page, 'Fanindra Nath Das', 'Visited')).toBeDisabled();
});

/** Writes "Has moved" in a new visit. Only then does the app learn of the earlier one. */
async function visitUnaware(page: Page, begin: () => Promise<void>) {
  const tell = await hold(page, '**/fetchVisitHistory?*');
  await openNewVisit(page);
  await begin();
  await fillVisit(page, 'Has moved');
  tell();
  await expect(page.getByRole('button', { name: 'Re-submit' })).toBeVisible();
}

test('a worker’s second visit updates his first one, even if the first one loads late', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  const companion = { accomp_wrk_dtl: [store.workers[0].code], landmark: 'TEMPLE' };
  recordVisit(store, worker, samples.updatable, { feedbackCategory: ['1'], ...companion });
  await visitUnaware(page, () => press(page, 'I don’t a have family code'));
  await inLayer(page, 'Close').click();
  await press(page, 'Edit');
  await loseAnswer(page, '**/updateVisitData');
  await press(page, 'Re-submit');
  await finish(page);
  const mine = () => visits(store).flatMap(({ by, report }) => (by === worker.id ? [report] : []));
  expect(mine()).toMatchObject([{ comments: 'Has moved', ...companion }]);

  // The next edit begins before the history has loaded again.
  await press(page, 'Edit');
  await page.getByLabel('Add comments*').fill('Has moved away');
  await hold(page, '**/fetchVisitHistory?*');
  await press(page, 'Re-submit');
  await finish(page);
  await press(page, 'Edit');
  await page.getByLabel('Contact Info.*').fill('9876500000');
  await press(page, 'Re-submit');
  await finish(page);
  expect(mine()).toMatchObject([
    { comments: 'Has moved away', contact: '9876500000', ...companion },
  ]);
});

test('a visit linked to a family opens as it was last sent, even before its history has reloaded', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  const report = { feedbackCategory: ['1'], comments: 'Was out', contact: '9876543210' };
  recordVisit(store, worker, samples.updatable, report);
  await visitUnaware(page, () => findPerson(page, 'Phanindra Das'));
  await inLayer(page, 'Close').click();
  await press(page, 'Edit');
  await hold(page, '**/fetchVisitHistory?*');
  await press(page, 'Re-submit');
  await finish(page);
  await press(page, 'Edit');
  await expect(page.getByLabel('Add comments*')).toHaveValue('Has moved');
  await expect(page.getByLabel('Family code', { exact: true })).toHaveValue('500000000000');
});

test('a visit is stored for the last linked person, and no other can be linked while it is being sent', async ({
  page,
  service: { store },
}) => {
  await openNewVisit(page);
  await findPerson(page, 'Phanindra Das');
  await fillVisit(page, 'Has moved');
  await delay(page, '**/verifyMembers/**');
  await press(page, 'Verified, verify again');
  await expect(page.getByRole('button', { name: 'Submit', exact: true })).toBeDisabled();
  await page.getByRole('dialog').last().getByRole('radio', { name: 'Kamala Das' }).click();
  await inLayer(page, 'Proceed').click();
  await press(page, 'Yes, Continue');
  await inLayer(page, 'Close').click();
  const proceed = page.getByRole('button', { name: 'Proceed to visit' });
  await proceed.click();

  const arrive = await hold(page, '**/addVisitData');
  await press(page, 'Submit');
  await inLayer(page, 'Close').click();
  await page.getByRole('radio', { name: 'Phanindra Das' }).click();
  await expect(proceed).toBeDisabled();
  arrive();
  await finish(page);
  await press(page, 'Edit');
  await page.getByLabel('Contact Info.*').fill('9876500000');
  await press(page, 'Re-submit');
  await finish(page);
  expect(visits(store).at(-1)!.report).toMatchObject({
    comments: 'Has moved',
    contact: '9876500000',
    phlFullName: 'Kamala Das',
  });
});

test('a visit marked as having no family code is stored without the person picked earlier', async ({
  page,
  service: { store },
}) => {
  await openNewVisit(page);
  await findPerson(page, 'Phanindra Das');
  await fillVisit(page, 'Has moved');
  let fail = () => {};
  const hasLeft = new Promise<void>((resolve) => (fail = resolve));
  await routeNext(page, '**/addVisitData', async (route) => {
    await hasLeft;
    await route.abort();
  });
  await press(page, 'Submit');
  await inLayer(page, 'Close').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await press(page, 'Close');
  await press(page, 'Yes, leave');
  await inCard(page, 'Fanindra Nath Das', 'Visit history').click();
  await page.getByRole('radio', { name: 'Add details' }).click();
  fail();
  await press(page, 'I don’t a have family code');
  await expect(page.getByLabel('Add comments*')).toHaveValue('Has moved');
  await press(page, 'Submit');
  await finish(page);
  const { report } = visits(store).at(-1)!;
  expect(report).toMatchObject({ comments: 'Has moved' });
  expect(report).not.toHaveProperty('phlMemCode');
});

test('a visit that is reopened while it is being sent shows its latest text', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  const report = { feedbackCategory: ['1'], comments: 'Was out', contact: '9876543210' };
  recordVisit(store, worker, samples.updatable, report);
  await signIn(page, 'worker');
  await openStreet(page);
  await showVisited(page);
  const open = () => inCard(page, 'Fanindra Nath Das', 'Visit history').click();
  await open();
  await press(page, 'Edit');
  await page.getByLabel('Add comments*').fill('Has moved');
  const arrive = await hold(page, '**/updateVisitData');
  await press(page, 'Re-submit');
  await inLayer(page, 'Close').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await press(page, 'Close');
  await press(page, 'Yes, leave');
  await open();
  await expect(cardOf(page, 'Was out')).toBeVisible();
  await press(page, 'Edit');
  await expect(page.getByLabel('Add comments*')).toHaveValue('Has moved');
  await expect(page.getByRole('button', { name: 'Re-submit' })).toBeDisabled();
  arrive();
  await page.getByLabel('Contact Info.*').fill('9876500000');
  await press(page, 'Re-submit');
  await finish(page);
  const mine = visits(store).find(({ by }) => by === worker.id)!;
  expect(mine.report).toMatchObject({ comments: 'Has moved', contact: '9876500000' });
});

test('a visit found only in the history marks the member as visited in the list', async ({
  page,
  service: { store },
}) => {
  await signIn(page, 'worker');
  await openStreet(page);
  await showVisited(page);
  const visit = inCard(page, 'Fanindra Nath Das', 'Visit');
  await expect(visit).toBeVisible();
  recordVisit(store, userOf(store, 'worker'), samples.updatable, { feedbackCategory: ['1'] });
  await visit.click();
  await expect(page.getByRole('button', { name: 'Edit' })).toBeVisible();
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  const connected = page.waitForEvent('websocket');
  await press(page, 'Close');
  await expect(inCard(page, 'Fanindra Nath Das', 'Visited')).toBeDisabled();
  await connected;
  await page.waitForTimeout(300);
  // Nothing was written, so the street isn't read again.
  expect(asked).toEqual([]);
});

test('a visit isn’t sent until the history has loaded, and then replaces the earlier one', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  recordVisit(store, worker, samples.updatable, { feedbackCategory: ['1'], comments: 'Was out' });
  const mine = () =>
    visits(store)
      .filter(({ by }) => by === worker.id)
      .map(({ report }) => report.comments);
  const history = '**/fetchVisitHistory?*';
  await page.route(history, (route) => route.abort());
  await openNewVisit(page);
  await press(page, 'I don’t a have family code');
  await fillVisit(page, 'Has moved');
  const looked = page.waitForEvent('requestfailed');
  await press(page, 'Submit');
  await looked;
  await expect(page.getByRole('button', { name: 'Submit', exact: true })).toBeEnabled();
  expect(mine()).toEqual(['Was out']);
  await page.unroute(history);
  await press(page, 'Submit');
  await finish(page);
  expect(mine()).toEqual(['Has moved']);
});

/** Opens the correction form for a visited member, picked as this person of the sample family. */
async function correctVisited(page: Page, member: string, person: string) {
  await openStreet(page);
  await showVisited(page);
  await inCard(page, member, 'Visit').click();
  await page.getByRole('radio', { name: 'Add details' }).click();
  await page.getByLabel('Family code:').fill(samples.family);
  await press(page, 'Verify FC');
  await page.getByRole('radio', { name: person }).click();
  await press(page, 'Proceed with updation');
}

async function fillForDeceased(form: Page, comments: string) {
  await press(form, 'Next');
  await form.getByRole('button', { name: 'Dikshyarthi Status' }).click();
  await press(form, 'Inactive');
  await press(form, 'Next');
  await press(form, 'Next');
  await form.getByLabel('Comments*').fill(comments);
}

for (const begunBy of ['worker', 'colleague']) {
  test(`a visited member whose correction the ${begunBy} has begun can be corrected`, async ({
    page,
    service: { store },
  }) => {
    const member = findMember(store, samples.inProgress);
    const updatedBy = userOf(store, begunBy).id;
    Object.assign(member, { fullName: 'Kamala Roy', updatedBy, memCode: '5000000003' });
    recordVisit(store, userOf(store, 'colleague'), member.memberKey, { feedbackCategory: ['1'] });
    await signIn(page, 'worker');
    await correctVisited(page, 'Kamala Roy', 'Kamala Das');
    await fillForDeceased(page, 'DIED IN MAY');
    await routeNext(page, `**/api/v1/members/${member.memberKey}`, (route) => route.abort());
    await press(page, 'Submit');
    await expect(toast(page, 'Unable to reach the server')).toBeVisible();
    await press(page, 'Submit');
    await expect(page.getByRole('status')).toHaveText('Member details updated successfully');
    expect(member).toMatchObject({ comments: 'DIED IN MAY', memCode: '5000000002' });
  });
}

test('a worker who corrects a visited member is told if a colleague has already done so', async ({
  page,
  other,
  service: { store },
}) => {
  await signIn(page, 'worker');
  await correctVisited(page, 'Fanindra Nath Das', 'Phanindra Das');
  await fillForDeceased(page, 'DIED IN MAY');

  await signIn(other, 'colleague');
  await openFromMenu(other, 'Update');
  await other.getByPlaceholder('Enter serial number').fill(String(samples.updatable));
  await press(other, 'Search');
  await press(other, 'Update');
  await fillForDeceased(other, 'DIED IN JUNE');
  await press(other, 'Submit');
  await expect(other.getByRole('status')).toHaveText('Member details updated successfully');

  await press(page, 'Submit');
  await expect(toast(page, 'Rekha Biswas has corrected this record already')).toBeVisible();
  await expect(page.getByLabel('Comments*')).toHaveValue('DIED IN MAY');
  expect(findMember(store, samples.updatable).comments).toBe('DIED IN JUNE');

  await press(page, 'Back');
  await press(page, 'Yes, leave');
  await press(page, 'Proceed with updation');
  await expect(toast(page, 'Another correction of this record may be pending')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Proceed with updation' })).toBeEnabled();
});

test('a member whom a colleague puts into a wishlist leaves the list at once, or after reconnecting', async ({
  page,
  other,
}) => {
  const sockets: WebSocketRoute[] = [];
  let lost = false;
  await page.routeWebSocket(/\/ws\?/, (socket) => {
    if (lost) return void socket.close();
    socket.connectToServer();
    sockets.push(socket);
  });
  await signIn(page, 'worker');
  await openStreet(page);
  const chandan = cardOf(page, 'Chandan Lal Prasad');
  await chandan.getByRole('checkbox').click();

  await signIn(other, 'colleague');
  await openStreet(other);
  await inCard(other, 'Fanindra Nath Das', 'Add to wishlist').click();
  await makeWishlist(other, 'Tuesday');
  await takeInto(other, 'Fanindra Nath Das', 'Tuesday');
  await expect(cardOf(page, 'Fanindra Nath Das')).toBeHidden();
  await expect(chandan.getByRole('checkbox')).toBeChecked();

  // The service doesn't report later what colleagues take while the connection is lost.
  lost = true;
  await sockets[0].close();
  await inCard(other, 'Malati Das', 'Add to wishlist').click();
  await takeInto(other, 'Malati Das', 'Tuesday');
  await expect(cardOf(page, 'Malati Das')).toBeVisible();
  await page.mouse.move(200, 500);
  // This scrolls Malati Das out of view, above the screen.
  await page.mouse.wheel(0, (await chandan.boundingBox())!.y + 60);
  await page.waitForTimeout(300);
  const place = await chandan.boundingBox();
  const renewed = page.waitForResponse(WHOLE_STREET);
  lost = false;
  await renewed;
  await page.waitForTimeout(300);
  expect(await chandan.boundingBox()).toEqual(place);
  await page.mouse.wheel(0, -1000);
  await expect(chandan.getByRole('checkbox')).toBeChecked();
  await expect(cardOf(page, 'Malati Das')).toBeHidden();
});

test('a street’s list shows a newcomer on return, even if the number of members is unchanged', async ({
  page,
  service: { store },
}) => {
  await signIn(page, 'worker');
  await openStreet(page);
  await press(page, 'Wishlists');
  await expect(page.getByRole('tab', { name: 'All' })).toBeVisible();
  // The street's last member and the number of its members stay the same.
  const place = store.members.indexOf(findMember(store, samples.updatable)!);
  const newcomer = { ...store.members[place], memberKey: 88000001, fullName: 'Nirmala Pal' };
  store.members.splice(place, 1, newcomer);
  await press(page, 'Back');
  await expect(cardOf(page, 'Nirmala Pal')).toBeVisible();
  await expect(cardOf(page, 'Fanindra Nath Das')).toBeHidden();
});

test('a new favourite is hidden until a refresh, visited members show their wishlist, and ticks are kept', async ({
  page,
  service: { store },
}) => {
  const place = { state: 'WEST BENGAL', district: 'NADIA', pin: PIN };
  createWishlist(store, userOf(store, 'worker'), { kind: 'shared', title: 'Monday', ...place });
  await signIn(page, 'worker');
  await openStreet(page);
  await inCard(page, 'Malati Das', 'Add to favourites').click();
  await expect(cardOf(page, 'Malati Das')).toBeHidden();
  const tick = cardOf(page, 'Fanindra Nath Das').getByRole('checkbox');
  await tick.click();
  await goBack(page);
  await expect(page.getByRole('heading', { name: 'Statistics' })).toBeVisible();
  await openFromMenu(page, 'Print & Monitor');
  await expect(tick).toBeChecked();
  await expect(cardOf(page, 'Malati Das')).toBeHidden();
  await press(page, 'Refresh');
  await expect(inCard(page, 'Malati Das', 'Favourite')).toBeVisible();
  await expect(tick).toBeChecked();

  await showVisited(page);
  await inCard(page, 'Fanindra Nath Das', 'Add to wishlist').click();
  await page.getByRole('radio', { name: 'Monday' }).click();
  const told = page.waitForResponse('**/fetchVisitData?*');
  // A second try would be refused: he is in a wishlist already.
  await loseAnswer(page, '**/addToWishlist');
  await inLayer(page, 'Add to wishlist').click();
  await told;
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(cardOf(page, 'Fanindra Nath Das')).toContainText('Monday');
});

for (const [who, show] of [
  ['stagnant', async () => {}],
  ['visited', showVisited],
] as const) {
  test(`“Select All” prints also the ${who} members further down`, async ({
    page,
    service: { store },
  }) => {
    const address = {
      permanentState: 'WEST BENGAL',
      permanentDistrict: 'NADIA',
      permanentPin: PIN,
    };
    const street = store.members.slice(0, 250);
    wishlistItems(store).length = 0;
    for (const member of street) {
      Object.assign(member, address, { recordStatus: statusCode('Not Updated') });
      recordVisit(store, userOf(store, 'colleague'), member.memberKey, { feedbackCategory: ['1'] });
    }
    await signIn(page, 'worker');
    await openStreet(page);
    await show(page);
    await page.getByRole('checkbox', { name: 'Select All' }).click();
    await page.getByRole('article').first().getByRole('checkbox').click();
    await page.evaluate(() => {
      // A test can't look into the browser's own print page.
      HTMLIFrameElement.prototype.addEventListener = () => {};
    });
    await press(page, 'Preview & print');
    await expect.poll(() => page.frames().length).toBe(2);
    const paper = await page.frames()[1].content();
    const missing = street.filter(({ memberKey }) => !paper.includes(String(memberKey)));
    expect(missing).toHaveLength(1);
    // The ticked members are printed, so the ticks may go: back leads up to the district.
    await expect(page.getByLabel('Fetching')).toBeHidden();
    await goBack(page);
    await expect(cardOf(page, PIN).getByRole('button')).toBeVisible();
  });
}

test('a long street’s list under another page isn’t drawn, and isn’t loaded again on return', async ({
  page,
  service: { store },
}) => {
  const address = { permanentState: 'WEST BENGAL', permanentDistrict: 'NADIA', permanentPin: PIN };
  for (const member of store.members) {
    Object.assign(member, address, { recordStatus: statusCode('Not Updated') });
  }
  await signIn(page, 'worker');
  await openStreet(page);
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 2000);
  await expect(page.getByText('Select All')).not.toBeInViewport();
  const card = cardOf(page, await serialAtTop(page));
  const place = await card.boundingBox();
  let asked = 0;
  page.on('request', (request) => {
    if (WHOLE_STREET.test(request.url())) asked += 1;
  });

  await press(page, 'Wishlists');
  await expect(page.getByRole('tab', { name: 'All' })).toBeVisible();
  await expect(page.getByText('Select All')).toBeHidden();
  const checked = page.waitForResponse('**/fetchStagnantData?*');
  expect(await page.locator('[role=article]').count()).toBeLessThan(30);
  await press(page, 'Back');
  await checked;
  expect(await card.boundingBox()).toEqual(place);
  expect(asked).toBe(0);
});

test('back closes what is open, leads from the wishlists to the street, and up step by step', async ({
  page,
}) => {
  await signIn(page, 'nation');
  await openFromMenu(page, 'Print & Monitor', 'Datum');
  await press(page, 'WEST BENGAL');
  await press(page, 'NADIA');
  await cardOf(page, PIN).getByRole('button').click();
  const member = cardOf(page, 'Fanindra Nath Das');
  await expect(member).toBeVisible();
  await press(page, 'Wishlists');
  await expect(page.getByRole('tab', { name: 'All' })).toBeVisible();
  await goBack(page);
  await expect(member).toBeVisible();

  await openFilter(page);
  await goBack(page);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(member).toBeVisible();
  for (const above of [PIN, 'NADIA', 'WEST BENGAL']) {
    await goBack(page);
    await expect(cardOf(page, above)).toBeVisible();
  }
  await goBack(page);
  await expect(page.getByRole('heading', { name: 'Statistics' })).toBeVisible();
});

test('wishlists are made, found, pinned, renamed, downloaded and deleted', async ({ page }) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Global wishlists');
  await press(page, 'NADIA');
  await press(page, 'Create a wishlist');
  await page.getByPlaceholder('Enter a wishlist name').fill('Evening round');
  await press(page, 'Create');
  await expect(toast(page, 'Valid pincode is required')).toBeVisible();
  await page.getByPlaceholder('Enter pincode').fill(PIN);
  await press(page, 'Create');
  await inCard(page, 'Evening round', 'Pin').click();
  await expect(inCard(page, 'Evening round', 'Unpin')).toBeVisible();

  await press(page, 'Rename Evening round');
  await page.getByPlaceholder('Enter a new wishlist name').fill('Night round');
  await press(page, 'Done');
  await page.getByPlaceholder('Search by wishlist name').fill('night');
  await expect(page.getByRole('article')).toHaveCount(1);
  await inCard(page, 'Night round', 'Download').click();
  await expect(toast(page, 'No data found')).toBeVisible();
  await expectAccessible(page);
  await inCard(page, 'Night round', 'Delete').click();
  await press(page, 'Yes, delete');
  await expect(page.getByText('No data found')).toBeVisible();

  await page.getByPlaceholder('Search by wishlist name').fill('');
  const first = page.getByRole('article').first();
  await first.getByRole('button', { name: 'Download' }).click();
  const told = toast(page, 'The wishlist has been downloaded');
  // The toast stays at the foot: the buttons of covered screens, still laid out, don't lift it.
  await expect.poll(async () => (await told.boundingBox())?.y).toBeGreaterThan(740);
});

/** Makes a wishlist of the worker in his district. */
function wishlistOf(store: Store, title: string) {
  const worker = userOf(store, 'worker');
  const place = { state: 'WEST BENGAL', district: 'NADIA', pin: PIN };
  createWishlist(store, worker, { kind: 'shared', title, ...place });
  return wishlists(store).at(-1)!;
}

test('a wishlist’s pin and deletion show correctly after a lost answer or a change made elsewhere', async ({
  page,
  service: { store },
}) => {
  const evening = wishlistOf(store, 'Evening round');
  const early = wishlistOf(store, 'Early round');
  await signIn(page, 'worker');
  await openFromMenu(page, 'Global wishlists');
  await press(page, 'NADIA');

  await loseAnswer(page, '**/pinUnpin/wishlist');
  await inCard(page, 'Evening round', 'Pin').click();
  await expect(inCard(page, 'Evening round', 'Unpin')).toBeVisible();
  await inCard(page, 'Evening round', 'Unpin').click();
  await expect(inCard(page, 'Evening round', 'Pin')).toBeVisible();
  expect(evening.pinnedBy).toEqual([]);
  // The card is on top already and stays there: "Unpin" takes the place of "Pin" under the finger.
  await tapTwice(page, inCard(page, 'Evening round', 'Pin'));
  await page.waitForTimeout(300);
  expect(evening.pinnedBy).toHaveLength(1);
  // He has pinned this one on his other phone.
  early.pinnedBy.push(userOf(store, 'worker').id);
  await inCard(page, 'Early round', 'Pin').click();
  await expect(inCard(page, 'Early round', 'Unpin')).toBeVisible();
  expect(early.pinnedBy).toHaveLength(1);

  await press(page, 'Rename Evening round');
  await page.getByPlaceholder('Enter a new wishlist name').fill('Night round');
  await press(page, 'Done');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The colleague adds a member who is no defaulter, so this tab doesn't count him.
  await page.getByRole('tab', { name: 'Defaulters', exact: true }).click();
  addToWishlist(store, userOf(store, 'colleague'), evening, [samples.updatable]);
  await loseAnswer(page, '**/deleteWishlist');
  await inCard(page, 'Night round', 'Delete').click();
  await press(page, 'Yes, delete');
  await expect(page.getByText('“Total data” is 1 now')).toBeVisible();
  expect(wishlists(store)).toContain(evening);
  await press(page, 'OK');
  await press(page, 'Yes, delete');
  await expect(toast(page, 'Deleted')).toBeVisible();
  await expect(cardOf(page, 'Night round')).toBeHidden();

  deleteWishlist(store, early);
  await inCard(page, 'Early round', 'Delete').click();
  await press(page, 'Yes, delete');
  await expect(toast(page, 'This wishlist is gone')).toBeVisible();
  await expect(cardOf(page, 'Early round')).toBeHidden();
});

test('a new wishlist shows at the top of a long list, without loading the whole list', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  for (let number = 1; number <= 30; number += 1) {
    wishlistOf(store, `Pinned ${number}`).pinnedBy.push(worker.id);
  }
  await page.route('**/print/pincodes/**', (route) => route.abort());
  await signIn(page, 'worker');
  await openFromMenu(page, 'Global wishlists');
  await press(page, 'NADIA');
  await expect(cardOf(page, 'Pinned').first()).toBeVisible();
  await press(page, 'Create a wishlist');
  await page.getByPlaceholder('Enter a wishlist name').fill('Evening round');
  await page.getByPlaceholder('Enter pincode').fill(PIN);
  await press(page, 'Create');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();

  // The PIN codes of the district come at the second try.
  await page.unroute('**/print/pincodes/**');
  const whole: string[] = [];
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url());
    const isWhole = Number(searchParams.get('pageLimit')) > 10 && !searchParams.get('searchString');
    if (pathname.endsWith('fetchWishlists') && isWhole) whole.push(request.url());
  });
  await press(page, 'Create');
  await expect(cardOf(page, 'Evening round')).toBeInViewport();
  expect(whole).toEqual([]);
});

test('a PIN code cleared from the filter no longer applies in the next tab of wishlists', async ({
  page,
  service: { store },
}) => {
  wishlistOf(store, 'Evening round');
  await signIn(page, 'worker');
  await openFromMenu(page, 'Global wishlists');
  await press(page, 'NADIA');
  await openFilter(page);
  await page.getByPlaceholder('Search by pincode').fill('741102');
  await press(page, 'Submit');
  await expect(cardOf(page, 'Evening round')).toBeHidden();
  await openFilter(page);
  await press(page, 'Clear all');
  await closeFilter(page);
  await page.getByRole('tab', { name: 'Defaulters' }).click();
  await expect(cardOf(page, 'Evening round')).toBeVisible();
});

test('a long wishlist keeps its scroll position after a visit to one of its members', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  const members = store.members.slice(0, 90);
  for (const member of members) member.recordStatus = statusCode('FW Pending');
  wishlistItems(store).length = 0;
  const serials = members.map(({ memberKey }) => memberKey);
  addToWishlist(store, worker, wishlistOf(store, 'Long round'), serials);
  await signIn(page, 'worker');
  await openFromMenu(page, 'Global wishlists');
  await press(page, 'NADIA');
  await page.getByRole('tab', { name: 'Not updated' }).click();
  await inCard(page, 'Long round', 'View').click();
  await scrollTo(page, cardOf(page, serials[24]), 500);
  const top = Number(await serialAtTop(page));
  const card = cardOf(page, top);
  const place = (await card.boundingBox())!;

  const next = top + 1;
  await inCard(page, String(next), 'Visit').click();
  await press(page, 'I don’t a have family code');
  await fillVisit(page, 'Has moved');
  // Colleagues correct ten of those above him.
  for (const member of members.slice(3, 13)) member.recordStatus = statusCode('FW Completed');
  await press(page, 'Submit');
  await finish(page);
  const renewed = page.waitForResponse('**/fetchWishlistItems?*');
  await press(page, 'Close');
  await renewed;
  await expect(inCard(page, String(next), 'Visited')).toBeInViewport();
  await page.waitForTimeout(500);
  expect(await card.boundingBox()).toEqual(place);
});

test('a defaulter in a wishlist is called, reached, and filed as deceased', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  const gopal = findMember(store, samples.updatedByAnother);
  Object.assign(gopal, { updatedBy: worker.id, contactNumber: '9830098300' });
  addToWishlist(store, worker, wishlistOf(store, 'Lapsed'), [gopal.memberKey]);

  await signIn(page, 'worker');
  await openFromMenu(page, 'Global wishlists');
  await press(page, 'NADIA');
  await page.getByRole('tab', { name: 'Defaulters' }).click();
  await expect(cardOf(page, 'Lapsed')).toContainText('Total data1');
  await inCard(page, 'Lapsed', 'View').click();
  await inCard(page, 'Gopal Das', 'View Contact').click();
  await expect(page.getByText('9830098300')).toBeHidden();
  await press(page, 'Yes, view contact');
  await expect(page.getByText('9830098300')).toBeVisible();
  await page.mouse.click(5, 5);
  await expect(page.getByText('9830098300')).toBeHidden();

  await inCard(page, 'Gopal Das', 'Reach').click();
  await page.getByRole('button', { name: 'Confirm Reach' }).dblclick();
  await expect(page.getByText('Added to reach-list successfully!')).toBeVisible();
  await inLayer(page, 'Close').click();
  await expect(inCard(page, 'Gopal Das', 'Reached')).toBeDisabled();
  const mine = reaches(store).filter(({ memberKey }) => memberKey === gopal.memberKey);
  expect(mine).toMatchObject([{ by: worker.id, lat: '22.57', long: '88.36' }]);

  await inCard(page, 'Gopal Das', 'Deceased').click();
  await press(page, 'Yes, mark deceased');
  await expect(cardOf(page, 'Gopal Das')).toBeHidden();
  expect(gopal.memStatus).toBe(3);
  await press(page, 'Back');
  await expect(cardOf(page, 'Lapsed')).toContainText('Total data---');
});

test('a filter leads straight to a street, and drops its other fields when the street changes', async ({
  page,
  service,
}) => {
  // The first visit in the store is to a member of this street.
  const visitor = userName(service.store, visits(service.store)[0].by)!;
  const choose = async (field: string, row: string) => {
    await page.getByRole('button', { name: new RegExp(`^${field}`) }).click();
    await inLayer(page, row).click();
    await expect(page.getByRole('dialog')).toHaveCount(1);
  };
  await signIn(page);
  await openFromMenu(page, 'Print & Monitor', 'Datum');
  await openFilter(page);
  await press(page, 'Submit');
  await expect(toast(page, 'At least select a state')).toBeVisible();
  await choose('State', 'WEST BENGAL');
  await choose('District', 'NADIA');
  await choose('Pincode', PIN);
  await press(page, 'Submit');
  await expect(cardOf(page, 'Fanindra Nath Das')).toBeVisible();

  await openFilter(page);
  await choose('Filter by view type', 'Visited data');
  await choose('Filter by Visited user', visitor);
  const asked = page.waitForRequest('**/fetchVisitData?*');
  await press(page, 'Submit');
  expect((await asked).url()).toContain('userId=');

  await openFilter(page);
  const address = page.getByLabel('Filter by address');
  await address.fill('Station Road');
  await choose('Pincode', PIN);
  await expect(address).toHaveValue('Station Road');
  await press(page, 'Clear Pincode');
  await choose('Pincode', '741102');
  await expect(address).toHaveValue('');
  await expect(
    page.getByRole('button', { name: 'Filter by Visited user select user' }),
  ).toBeVisible();
  await press(page, 'Clear all');
  await inLayer(page, 'Close').click();
  await expect(cardOf(page, 'ASSAM')).toBeVisible();
});

test('a user’s only district is already set in the filter', async ({ page }) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Print & Monitor', 'Datum');
  await expect(cardOf(page, 'NADIA')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Filter, 2 set' })).toBeVisible();
});
