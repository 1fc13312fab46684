import type { Locator, Page } from '@playwright/test';

import { samples } from '../local-service/registry';
import { filings } from '../local-service/shared/filings';
import { findMember, findPerson } from '../local-service/shared/members';
import {
  isAssigned,
  isPending,
  itemsOf,
  philRecordsIn,
  philWishlists,
  philWorkOf,
} from '../local-service/shared/phil-records';
import {
  cardOf,
  expect,
  expectAccessible,
  hold,
  loseAnswer,
  openFilter,
  openFromMenu,
  press,
  routeNext,
  scrollTo,
  signIn,
  tapTwice,
  test,
  toast,
  userOf,
} from './kx';

const phanindra = '5000000001';

async function findName(page: Page, name: string, user = 'worker') {
  await signIn(page, user);
  await openFromMenu(page, 'Names To Update', 'KX 2.0');
  await openFilter(page);
  const panel = page.getByRole('dialog', { name: 'All names' });
  await panel.getByRole('textbox', { name: 'Search by name' }).fill(name);
  await expectAccessible(page);
  await panel.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(panel).toBeHidden();
  return cardOf(page, name);
}

/** Chooses the member who is found under another spelling. */
async function chooseMember(page: Page, spelling: string, serial: number) {
  await page.getByRole('textbox', { name: 'Enter your search' }).fill(spelling);
  await cardOf(page, serial).getByRole('button', { name: 'Select' }).click();
}

test('a record is matched with its member, corrected, and given to a worker', async ({
  page,
  service,
}) => {
  userOf(service.store, 'ritwik').pending = 'approval';
  const record = await findName(page, 'Phanindra Das');
  await expect(record.getByRole('button', { name: 'Assign' })).toBeDisabled();
  await record.getByRole('button', { name: 'Search' }).click();
  await expect(page.getByText('The record is reserved for you')).toBeVisible();
  await chooseMember(page, 'Fanindra', samples.updatable);
  await expect(record).toContainText(String(samples.updatable));

  await record.getByRole('button', { name: 'Edit' }).click();
  const form = page.getByRole('dialog', { name: 'Edit details' });
  await form.getByRole('textbox', { name: 'Contact number' }).fill('+91 55001-00000');
  await expectAccessible(page);
  await form.getByRole('button', { name: 'Save changes' }).click();
  await expect(form).toBeHidden();
  await expect(record).toContainText('5500100000');
  await expect(record).toContainText(String(samples.updatable));

  await record.getByRole('button', { name: 'Assign' }).click();
  await expect(page.getByRole('button', { name: 'Rekha Biswas' })).toBeVisible();
  // The list has neither the user himself nor workers who can't sign in yet.
  await expect(page.getByRole('button', { name: /^(Dilip Chandra|Tapan)/ })).toHaveCount(0);
  await page.getByRole('textbox', { name: '(Select/search)' }).fill('rekha');
  await page.getByRole('button', { name: 'Rekha Biswas' }).click();
  await press(page, 'Yes, Assign');
  await expect(page.getByText('The data has assigned successfully!')).toBeVisible();
  await press(page, 'Close');
  await expect(record.getByRole('button', { name: 'Edit' })).toBeDisabled();

  await page.getByRole('tab', { name: 'Assigned', exact: true }).click();
  await expect(cardOf(page, 'Phanindra Das')).toContainText('Rekha Biswas');
  const member = service.store.members.find(({ memberKey }) => memberKey === samples.updatable);
  expect(member).toMatchObject({ memCode: phanindra });
});

test('a member moves from another phil record only after a confirmation; a merged member is refused', async ({
  page,
  service: { store },
}) => {
  const record = await findName(page, 'Phanindra Das');
  const match = async (spelling: string, serial: number) => {
    await record.getByRole('button', { name: 'Search' }).click();
    await chooseMember(page, spelling, serial);
  };
  await match('Jogesh', samples.merged);
  const refusal = `${samples.merged} has been merged into ${samples.primary}`;
  await expect(page.getByText(refusal)).toBeVisible();

  await match('Kamala', samples.linked);
  const member = findMember(store, samples.linked)!;
  const former = member.memCode;
  await expect(page.getByText(/matched with another phil record already/)).toBeVisible();
  expect(member.memCode).toBe(former);
  await press(page, 'Yes, match');
  await expect(record).toContainText(String(samples.linked));
  expect(member.memCode).toBe(phanindra);

  // Once another page is open the app can't ask: it sends nothing, and says why.
  const goOn = await hold(page, '**/membersSearch');
  await match('Gopal', samples.updatedByAnother);
  await openFromMenu(page, 'Find Details');
  goOn();
  await expect(page.getByText(/matched with another phil record already/)).toBeVisible();
  expect(member.memCode).toBe(phanindra);
});

test('a record that someone else has open can’t be changed or given away', async ({
  page,
  service,
}) => {
  const { store } = service;
  const person = store.philPersons.find((one) => philWorkOf(store, one).lockedBy)!;
  const record = await findName(page, `${person.name} ${person.surname}`);
  await record.getByRole('button', { name: 'Search' }).click();
  await expect(page.getByText('Rekha Biswas is working on this record')).toBeVisible();
  await press(page, 'Close');
  await expect(record.getByRole('button', { name: 'Assign' })).toBeDisabled();
});

test('a correction doesn’t overwrite what colleagues have changed since the record was listed', async ({
  page,
  service: { store },
}) => {
  const record = await findName(page, 'Phanindra Das');
  const member = findMember(store, samples.updatable)!;
  const person = findPerson(store, phanindra)!;
  member.memCode = phanindra;
  await record.getByRole('button', { name: 'Edit' }).click();
  const form = page.getByRole('dialog', { name: 'Edit details' });
  await expect(form).toContainText(String(samples.updatable));

  person.address = '9, LAKE ROAD';
  await form.getByRole('textbox', { name: 'Contact number' }).fill('5500100000');
  await press(page, 'Save changes');
  await expect(form).toBeHidden();
  await expect(record).toContainText('9, LAKE ROAD');
  expect(member.memCode).toBe(phanindra);
  expect(person).toMatchObject({ address: '9, LAKE ROAD', contactNumber: '5500100000' });
});

test('a record assigned or matched by a colleague meanwhile is left alone, and the user is told', async ({
  page,
  service: { store },
}) => {
  const record = await findName(page, 'Phanindra Das');
  const colleague = userOf(store, 'colleague');
  const work = philWorkOf(store, { code: phanindra });
  const search = record.getByRole('button', { name: 'Search' });
  // At the last moment, because the list may reload its last page at any time before.
  await routeNext(page, '**/phil-data?uiState=*', (route) => {
    work.assignedTo = colleague.id;
    return route.continue();
  });
  await search.click();
  await expect(toast(page, 'This record has been given to Rekha Biswas meanwhile')).toBeVisible();
  await expect(page.getByRole('dialog', { name: 'Master search' })).toBeHidden();
  await expect(record).toContainText('Rekha Biswas');
  await expect(record.getByRole('button', { name: 'Assign' })).toBeHidden();

  await page.getByRole('tab', { name: 'Assigned', exact: true }).click();
  const looked = page.waitForResponse(/phil-data\?.*name=Phanindra/);
  await search.click();
  await looked;
  const linked = findMember(store, samples.linked)!;
  linked.memCode = phanindra;
  await chooseMember(page, 'Fanindra', samples.updatable);
  await expect(page.getByText(`matched with ${samples.linked} meanwhile`)).toBeVisible();
  await expect(record).toContainText(String(samples.linked));
  expect([linked.memCode, work.assignedTo]).toEqual([phanindra, colleague.id]);
});

test('a match that fails to save isn’t shown, and edits that fail are kept', async ({ page }) => {
  const record = await findName(page, 'Phanindra Das');
  await page.route('**/phil-not-updated/*', (route) => route.abort());
  await record.getByRole('button', { name: 'Search' }).click();
  await chooseMember(page, 'Fanindra', samples.updatable);
  await expect(page.getByText('Unable to reach the server')).toBeVisible();
  await expect(record).not.toContainText(String(samples.updatable));

  await record.getByRole('button', { name: 'Edit' }).click();
  const address = page.getByRole('textbox', { name: 'Address' });
  await address.fill('7, COLLEGE PARA');
  // Outside the sheet.
  await page.mouse.click(200, 10);
  await press(page, 'No, cancel');
  await press(page, 'Save changes');
  await expect(page.getByRole('button', { name: 'Save changes' })).toBeEnabled();
  await page.unroute('**/phil-not-updated/*');
  await expect(address).toHaveValue('7, COLLEGE PARA');
  await press(page, 'Save changes');
  await expect(record).toContainText('7, COLLEGE PARA');
});

test('a match that is saved late goes to its own record, not to the one being edited', async ({
  page,
}) => {
  const records = await findName(page, 'Das');
  const goOn = await hold(page, `**/phil-not-updated/${phanindra}`);
  await records.filter({ hasText: 'Phanindra' }).getByRole('button', { name: 'Search' }).click();
  await chooseMember(page, 'Fanindra', samples.updatable);

  await records.filter({ hasText: 'Kamala' }).getByRole('button', { name: 'Edit' }).click();
  const form = page.getByRole('dialog', { name: 'Edit details' });
  goOn();
  await expect(page.getByText('The record has been saved')).toBeVisible();
  await expect(form).toContainText(String(samples.linked));
  await form.getByRole('button', { name: 'Close' }).click();
  await expect(form).toBeHidden();
  await expect(records.filter({ hasText: 'Kamala' })).toContainText(String(samples.linked));
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, -5000);
  await expect(records.filter({ hasText: 'Phanindra' })).toContainText(String(samples.updatable));
});

test('a user with rights to a whole state can search it without a district', async ({ page }) => {
  const workers: string[] = [];
  page.on('request', (one) => one.url().includes('/fw-names') && workers.push(one.url()));
  await signIn(page, 'nation');
  await openFromMenu(page, 'Names To Update', 'KX 2.0');
  await openFilter(page);
  const panel = page.getByRole('dialog', { name: 'All names' });
  await panel.getByRole('button', { name: 'Select state WEST BENGAL' }).click();
  await press(page, 'ODISHA');
  await expect(
    panel.getByRole('button', { name: 'Select district Select district' }),
  ).toBeVisible();
  const request = page.waitForRequest('**/phil-data?*');
  await panel.getByRole('button', { name: 'Search', exact: true }).click();
  const asked = new URL((await request).url()).searchParams;
  expect([asked.get('uiState'), asked.has('uiDistrict')]).toEqual(['ODISHA', false]);

  const assign = page.getByRole('button', { name: 'Assign', exact: true });
  const record = page.getByRole('article').filter({ has: assign }).first();
  await record.getByRole('button', { name: 'Search' }).click();
  await press(page, 'Close');
  await record.getByRole('button', { name: 'Assign' }).click();
  await expect(toast(page, 'Please select a district in the filter first')).toBeVisible();
  expect(workers).toEqual([]);
});

async function openDetails(page: Page, user: string) {
  await signIn(page, user);
  await openFromMenu(page, 'Find Details', 'KX 2.0');
}

test('a wishlist is filled, printed, handed over, and taken by a colleague', async ({
  page,
  other,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  const free = philRecordsIn(store, worker).filter((one) => isPending(one) && !isAssigned(one));
  for (const { work } of free) work.assignedTo = worker.id;
  await openDetails(page, 'worker');
  const top = page.getByRole('button', { name: 'Refresh' });
  await expect(top).toBeInViewport();
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 1500);
  await expect(top).not.toBeInViewport();
  // The list may still be drawing: by the time of the press another card may be the last.
  const name = (await page.getByRole('article').last().innerText()).split('\n')[1];
  await cardOf(page, name).getByRole('button', { name: 'Wishlist' }).click();
  await press(page, 'Create new');
  await page.getByRole('textbox', { name: 'Enter a wishlist name' }).fill('By the river');
  await press(page, 'Create');
  await page.getByRole('radio', { name: 'By the river' }).click();
  await press(page, 'Add to wishlist');
  await expect(page.getByText('Datum added to wishlist ‘By the river’')).toBeVisible();
  await press(page, 'Done');
  await expect(cardOf(page, name)).toBeHidden();
  await expect(top).not.toBeInViewport();

  await press(page, 'My wishlist');
  const wishlist = cardOf(page, 'By the river');
  await expect(wishlist).toContainText('Data in wishlist\n1', { useInnerText: true });
  await expectAccessible(page);
  await wishlist.getByRole('button', { name: 'Print' }).click();
  await expect(async () => {
    const paper = await page.frames().at(-1)!.content();
    expect(paper).toContain(`<td>${name}</td>`);
    expect(paper).toContain('Page 1 of 1');
  }).toPass();
  await wishlist.getByRole('button', { name: 'Transfer' }).click();
  await page.getByRole('button', { name: 'Tapan Mondal' }).click();
  await press(page, 'Yes, Assign');
  await expect(toast(page, 'This wishlist is yours already')).toBeVisible();
  await press(page, 'No, cancel');
  await page.getByRole('button', { name: 'Rekha Biswas' }).click();
  await press(page, 'Yes, Assign');
  await expect(wishlist).toContainText('Pending');
  await expect(wishlist.getByRole('button', { name: 'Delete' })).toBeHidden();

  // The wishlist isn't offered here now: a record added to it would go to the colleague, too.
  const panel = page.getByRole('dialog', { name: 'My wishlist' });
  await panel.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('article').last().getByRole('button', { name: 'Wishlist' }).click();
  await expect(page.getByRole('radio').first()).toBeVisible();
  await expect(page.getByRole('radio', { name: 'By the river' })).toBeHidden();

  await openDetails(other, 'colleague');
  await other.getByRole('tab', { name: 'Transfer Requests' }).click();
  const request = cardOf(other, 'By the river');
  await expect(request).toContainText('Tapan Mondal');
  await request.getByRole('button', { name: 'View' }).click();
  await expect(other.getByRole('dialog')).toContainText(name);
  await press(other, 'Close');
  await request.getByRole('button', { name: 'Accept' }).click();
  await expect(request).toBeHidden();
  await press(other, 'My wishlist');
  await expect(cardOf(other, 'By the river')).toBeVisible();
});

test('wishlists are renamed, emptied and deleted, and offered ones refused', async ({
  page,
  service,
}) => {
  const { store } = service;
  await openDetails(page, 'worker');
  await press(page, 'My wishlist');
  const goOn = await hold(page, '**/wishlists?*');
  await press(page, 'Rename PIN 741101');
  await page.getByRole('textbox', { name: 'Edit the wishlist name' }).fill('North bank');
  await press(page, 'Done');
  const wishlist = cardOf(page, 'North bank');
  await expect(wishlist).toBeVisible();
  goOn();
  await wishlist.getByRole('button', { name: 'View' }).click();
  const items = page.getByRole('dialog', { name: 'WL. Name : North bank' });
  const name = (await items.getByRole('article').innerText()).split('\n')[1];
  await items.getByRole('button', { name: 'Delete' }).click();
  await press(page, 'Yes, delete');
  await expect(items).toContainText('No data found');
  await items.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('button', { name: 'Yes, delete' })).toHaveCount(0);
  await expect(wishlist).toContainText('Data in wishlist\n0', { useInnerText: true });
  await wishlist.getByRole('button', { name: 'Delete' }).click();
  await routeNext(page, '**/wishlists/*', (route) => route.abort());
  await press(page, 'Yes, delete');
  await expect(page.getByText('Unable to reach the server')).toBeVisible();
  await press(page, 'Yes, delete');
  await expect(wishlist).toBeHidden();
  await press(page, 'Back');
  await scrollTo(page, cardOf(page, name), 300);

  const worker = userOf(store, 'worker');
  const offered = philWishlists(store).find(({ offeredTo }) => offeredTo === worker.id)!;
  const before = itemsOf(store, offered).length;
  await page.getByRole('tab', { name: 'Transfer Requests' }).click();
  const request = cardOf(page, offered.title);
  await request.getByRole('button', { name: 'View' }).click();
  const offer = page.getByRole('dialog');
  await offer.getByRole('button', { name: 'Reject' }).first().click();
  await expect(offer.getByRole('article')).toHaveCount(before - 1);
  await press(page, 'Close');
  await loseAnswer(page, '**/reject-wishlist/*');
  await request.getByRole('button', { name: 'Reject' }).click();
  await expect(request).toBeHidden();
  expect([offered.owner === worker.id, offered.offeredTo]).toEqual([false, undefined]);
  expect(itemsOf(store, offered)).toHaveLength(before - 1);
});

test('a wishlist accepted on a slow line leaves the requests, even after a look at another tab', async ({
  page,
}) => {
  await openDetails(page, 'worker');
  const requests = page.getByRole('tab', { name: 'Transfer Requests' });
  const accept = page.getByRole('button', { name: 'Accept' });
  await requests.click();
  const goOn = await hold(page, '**/accept-wishlist/*');
  await accept.click();
  await page.getByRole('tab', { name: 'Assigned List' }).click();
  await expect(accept).toBeHidden();
  await requests.click();
  await expect(accept).toBeVisible();
  goOn();
  await expect(toast(page, 'The wishlist is yours now')).toBeVisible();
  await expect(accept).toBeHidden();
});

test('the buttons of a card stand in one row also on the narrowest phones', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 700 });
  await openDetails(page, 'worker');
  const expectOneRow = async (card: Locator) => {
    const last = card.getByRole('button').last();
    const { y } = (await last.boundingBox())!;
    const first = card.getByRole('button', { name: /^(Favourites|View)$/ });
    expect((await first.boundingBox())!.y).toBe(y);
  };
  await expectOneRow(page.getByRole('article').first());
  await press(page, 'My wishlist');
  await expectOneRow(cardOf(page, 'PIN 741101').last());
});

test('a double tap refuses one wishlist, not the next one as well', async ({ page, service }) => {
  const { store } = service;
  const worker = userOf(store, 'worker');
  const others = philWishlists(store).filter(({ owner }) => owner !== worker.id);
  for (const wishlist of others) wishlist.offeredTo = worker.id;
  const refused = () => others.filter(({ offeredTo }) => !offeredTo).length;
  await openDetails(page, 'worker');
  await page.getByRole('tab', { name: 'Transfer Requests' }).click();
  const reject = page.getByRole('button', { name: 'Reject' }).first();
  await tapTwice(page, reject);
  await expect(toast(page, 'The wishlist was rejected')).toBeVisible();
  expect(refused()).toBe(1);
  await reject.click();
  await expect.poll(refused).toBe(2);
});

test('a slow wishlist action still takes effect after the user moves on, and closes no other wishlist', async ({
  page,
}) => {
  await openDetails(page, 'worker');
  const first = page.getByRole('article').first();
  const name = (await first.innerText()).split('\n')[1];
  await first.getByRole('button', { name: 'Favourites' }).click();
  await expect(cardOf(page, name)).toBeHidden();

  await press(page, 'My wishlist');
  const transfer = await hold(page, '**/transfer-wishlist');
  await cardOf(page, 'PIN 741101').getByRole('button', { name: 'Transfer' }).click();
  await press(page, 'Rekha Biswas(colleague@kx.example)');
  await press(page, 'Yes, Assign');
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await cardOf(page, 'PIN 741103').getByRole('button', { name: 'View' }).click();
  const other = page.getByRole('dialog', { name: 'WL. Name : PIN 741103' });
  await expect(other).toBeVisible();
  transfer();
  await expect(page.getByText('The transfer has been requested')).toBeVisible();
  await expect(other.getByRole('article').first()).toBeVisible();
  await press(page, 'Close');

  const remove = await hold(page, '**/phil/favourites/*');
  await press(page, 'My favourites');
  await cardOf(page, name).getByRole('button', { name: 'Delete' }).click();
  await press(page, 'Close');
  await press(page, 'Back');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  remove();
  await expect(cardOf(page, name)).toBeVisible();
});

test('a record marked as not found moves to the “Not Found List”, with a note', async ({
  page,
  service,
}) => {
  const { store } = service;
  const worker = userOf(store, 'worker');
  await openDetails(page, 'worker');
  const first = page.getByRole('article').first();
  const name = (await first.innerText()).split('\n')[1];
  await first.getByText(/^\d{12}$/).click();
  await expect(page.getByRole('dialog', { name: 'Family code details' })).toContainText(name);
  await press(page, 'Close');
  await first.getByRole('button', { name: 'More options' }).click();
  await press(page, 'Data not found');
  await page.getByRole('textbox', { name: 'Add notes(Optional)' }).fill('Moved away');
  await expectAccessible(page);
  await press(page, 'Yes, data not-found');
  await expect(cardOf(page, name)).toBeHidden();

  await page.getByRole('tab', { name: 'Not Found List' }).click();
  // In larger steps the card could pass by unseen.
  await scrollTo(page, cardOf(page, name), 300);
  expect(filings(store).at(-1)).toMatchObject({ by: worker.id, form: { comments: 'Moved away' } });
});

test('a migration that takes long closes no other record’s sheet', async ({ page }) => {
  await openDetails(page, 'worker');
  const goOn = await hold(page, '**/phil-op/migrate');
  const sheet = page.getByRole('dialog', { name: 'Migrate data' });
  const migrate = sheet.getByRole('button', { name: 'Migrate' });
  const records = page.getByRole('article');
  async function chooseKamrup(index: number) {
    await records.nth(index).getByRole('button', { name: 'More options' }).click();
    await press(page, 'Migrate');
    await press(page, 'Select state Select');
    await press(page, 'ASSAM');
    await press(page, 'Select district Select district');
    await press(page, 'KAMRUP');
  }
  await chooseKamrup(0);
  await migrate.click();
  await press(page, 'Cancel');
  await expect(sheet).toBeHidden();
  await chooseKamrup(1);
  await expect(migrate).toHaveText('Migrate');
  goOn();
  await expect(page.getByText('The datum has moved to KAMRUP')).toBeVisible();
  await expect(sheet).toBeVisible();
  await migrate.click();
  await expect(sheet).toBeHidden();
});
