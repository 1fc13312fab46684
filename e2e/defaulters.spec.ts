import type { Page } from '@playwright/test';

import { samples } from '../local-service/registry';
import { addressOf, isDefaulter } from '../local-service/shared/members';
import { reaches, reachMember } from '../local-service/shared/reaches';
import { addToWishlist, createWishlist, wishlists } from '../local-service/shared/wishlists';
import type { Service } from '../local-service/service';
import {
  cardOf,
  closeFilter,
  delay,
  expect,
  expectAccessible,
  hold,
  loseAnswer,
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

/** A defaulter of Nadia, whom nobody has reached. */
const gopal = samples.updatedByAnother;
const street = { state: 'WEST BENGAL', district: 'NADIA', pin: '741101' };

const tab = (page: Page, name: string) => page.getByRole('tab', { name }).click();

async function openDefaulters(page: Page, user: string) {
  await signIn(page, user);
  await openFromMenu(page, 'Defaulter List', 'KX 3.0');
  await expect(page.getByRole('article').first()).toBeVisible();
}

test('a worker reaches a defaulter and adds him to a wishlist', async ({ page, service }) => {
  await openDefaulters(page, 'worker');
  await openFilter(page);
  await page.getByPlaceholder('Search by serial number').fill(String(gopal));
  await expectAccessible(page);
  await press(page, 'Submit');
  await expect(page.getByRole('article')).toHaveCount(1);
  const card = cardOf(page, gopal);
  await expectAccessible(page);

  await card.getByRole('button', { name: 'Reach', exact: true }).click();
  const remarks = page.getByRole('textbox', { name: 'Remarks' });
  await remarks.fill(' Will give again ');
  // The height that a phone's keyboard leaves.
  await page.setViewportSize({ width: 390, height: 540 });
  await expect(remarks).toBeInViewport({ ratio: 1 });
  await page.getByRole('button', { name: 'Confirm Reach' }).dblclick();
  await expect(page.getByText('Added to reach-list successfully!')).toBeVisible();
  await press(page, 'Close');
  await expect(card).toBeHidden();
  const mine = reaches(service.store).filter(({ memberKey }) => memberKey === gopal);
  expect(mine).toMatchObject([{ notes: 'Will give again', lat: '22.57', long: '88.36' }]);

  await tab(page, 'Reached');
  await delay(page, '**/touchlists/favourites');
  await card.getByRole('button', { name: 'Add to favourites' }).click();
  await tab(page, 'Restored');
  await tab(page, 'Reached');
  await expect(card.getByRole('button', { name: 'Remove from favourites' })).toBeVisible();
  await card.getByRole('button', { name: 'Add to wishlist' }).click();
  await press(page, 'Create new');
  await page.getByPlaceholder('Enter a wishlist name').fill('By Sunday');
  await press(page, 'Create');
  await page.getByRole('radio', { name: 'By Sunday' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Add to wishlist' }).click();
  await expect(card).toContainText('By Sunday');
  await expect(card.getByRole('button', { name: 'In a wishlist' })).toBeDisabled();
});

test('the Tab key leads through all cards of a list, one after the other', async ({ page }) => {
  await openDefaulters(page, 'worker');
  const cards = page.getByRole('article');
  const nameOfFocused = () =>
    page.evaluate(() => document.activeElement?.closest('[role=article]')?.textContent);
  const seen = new Set<string | null | undefined>();
  await cards.first().getByRole('button').first().focus();
  for (let presses = 0; presses < 100; presses += 1) {
    seen.add(await nameOfFocused());
    // New rows get their place in the Tab order only once the list is at rest.
    await page.keyboard.press('Tab', { delay: 50 });
  }
  expect(seen.size).toBeGreaterThan(12);
});

const buttonOf = (page: Page, text: string | number, name: string) =>
  cardOf(page, text).getByRole('button', { name, exact: true });

/** How often a defaulter was reached. */
const reachesOf = ({ store }: Service, serial: number) =>
  reaches(store).filter(({ memberKey }) => memberKey === serial).length;

test('a reach is stored once, even if the connection is lost while it is sent', async ({
  page,
  service,
}) => {
  await openDefaulters(page, 'worker');
  const reconnect = await loseConnection(page, '**/touchlist/new', '**/touchlists/details/*');
  await buttonOf(page, gopal, 'Reach').click();
  await page.getByRole('textbox', { name: 'Remarks' }).fill('Met at home');
  await press(page, 'Confirm Reach');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible({ timeout: 10_000 });

  await openFromMenu(page, 'Statistics');
  await openFromMenu(page, 'Defaulter List', 'KX 3.0');
  await buttonOf(page, gopal, 'Reach').click();
  await expect(page.getByRole('textbox', { name: 'Remarks' })).toHaveValue('Met at home');
  await page.getByRole('textbox', { name: 'Remarks' }).fill('Met at the temple');
  await reconnect();
  await press(page, 'Confirm Reach');
  await expect(page.getByText('Your changes were not sent')).toBeVisible();
  await press(page, 'OK');
  await expect(page.getByText('Added to reach-list successfully!')).toBeVisible();
  await press(page, 'Close');
  await expect(cardOf(page, gopal)).toBeHidden();
  expect(reachesOf(service, gopal)).toBe(1);
});

test('a defaulter removed from a wishlist, or reached there, is updated in the list at once', async ({
  page,
  service,
}) => {
  const { store } = service;
  const worker = userOf(store, 'worker');
  createWishlist(store, worker, { kind: 'shared', title: 'By noon', ...street });
  const wishlist = wishlists(store).at(-1)!;
  addToWishlist(store, worker, wishlist, [gopal]);
  async function openWishlist() {
    await press(page, 'Wishlists');
    await buttonOf(page, 'By noon', 'View').click();
  }
  async function comeBack() {
    await press(page, 'Back');
    await press(page, 'Back');
    await expect(page.getByRole('heading', { name: 'Defaulter List' })).toBeVisible();
  }

  await openDefaulters(page, 'worker');
  await expect(buttonOf(page, gopal, 'In a wishlist')).toBeDisabled();
  await openWishlist();
  await buttonOf(page, gopal, 'Delete').click();
  await press(page, 'Yes, delete');
  await expect(cardOf(page, gopal)).toBeHidden();
  await comeBack();
  await expect(buttonOf(page, gopal, 'Add to wishlist')).toBeEnabled();

  addToWishlist(store, userOf(store, 'colleague'), wishlist, [gopal]);
  await openWishlist();
  await expect(buttonOf(page, gopal, 'Reach')).toBeVisible();
  // The colleague has added him, and others need a right to take him out.
  await expect(buttonOf(page, gopal, 'Delete')).toBeHidden();
  await loseAnswer(page, '**/touchlist/new');
  await buttonOf(page, gopal, 'Reach').click();
  await press(page, 'Confirm Reach');
  await press(page, 'Close');
  await expect(buttonOf(page, gopal, 'Reached')).toBeDisabled();
  // The list must remove him before it is loaded again, or he could be reached twice.
  await hold(page, '**/touchlists/details/*');
  await comeBack();
  await expect(cardOf(page, gopal)).toBeHidden();
  expect(reachesOf(service, gopal)).toBe(1);
});

const onTheSpot = { notes: '', lat: '22.57', long: '88.36' };

async function openInformation(on: Page, user: string) {
  await openDefaulters(on, user);
  await tab(on, 'Reached');
  await buttonOf(on, gopal, 'More options').click();
  await press(on, 'Update Info');
}

test('information about a defaulter is stored once, even if its sheet is closed while sending', async ({
  page,
  service: { store },
}) => {
  reachMember(store, userOf(store, 'worker'), gopal, onTheSpot);
  await openInformation(page, 'worker');
  await press(page, 'Add Info');
  const phone = page.getByPlaceholder('Enter contact number');
  await phone.fill('91830012344');
  await press(page, 'Update Info.');
  await expect(page.getByText('Enter a correct phone number of 10 digits')).toBeVisible();
  await phone.fill('9183001234');

  const reconnect = await loseConnection(page, '**/add-info/*', '**/get-infos/*');
  await press(page, 'Update Info.');
  await press(page, 'Close');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible({ timeout: 10_000 });
  await reconnect();
  await press(page, 'Add Info');
  await expect(phone).toHaveValue('9183001234');
  const goOn = await hold(page, '**/update-info/**');
  await press(page, 'Update Info.');
  await press(page, 'Close');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  goOn();
  await expect(page.getByText('The Info has submmited successfully!')).toBeVisible();
  await press(page, 'Close');
  await expect(page.getByRole('button', { name: /User add info version/ })).toHaveCount(1);
});

test('each worker adds information about a defaulter, and can edit only his own', async ({
  page,
  other,
  service,
}) => {
  for (const name of ['worker', 'colleague'])
    reachMember(service.store, userOf(service.store, name), gopal, onTheSpot);

  async function write(on: Page, address: string, button: string) {
    await on.getByPlaceholder('Add complete address').fill(address);
    await press(on, button);
    // Before that, "Close" would be the form's own button.
    await expect(on.getByText(/^The Info has/)).toBeVisible();
    await press(on, 'Close');
  }
  const add = page.getByRole('button', { name: 'Add Info', exact: true });
  const version = (on: Page, number: number) =>
    on.getByRole('button', { name: `User add info version ${number}` });

  // Until the versions have loaded, the worker can't add one: he may have added his already.
  await page.route('**/get-infos/**', (route) => route.abort());
  await openInformation(page, 'worker');
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await expect(add).toBeHidden();
  await page.unroute('**/get-infos/**');
  await again.click();
  await press(page, 'Add Info');
  await page.getByPlaceholder('Enter Permanent').fill('741101');
  await expectAccessible(page);
  await write(page, '1, GHAT ROAD', 'Update Info.');
  await version(page, 1).click();
  await expect(page.getByText('NADIA', { exact: true })).toBeVisible();
  await expect(add).toBeHidden();
  await expectAccessible(page);

  await openInformation(other, 'colleague');
  await expect(version(other, 1)).toBeVisible();
  await expect(other.getByRole('button', { name: 'Edit', exact: true })).toBeHidden();
  await press(other, 'Add Info');
  await write(other, '2, STATION ROAD', 'Update Info.');
  await press(other, 'Edit');
  // No place has this PIN code.
  await other.getByPlaceholder('Enter Permanent').fill('999999');
  await press(other, 'Edit Info.');
  await expect(other.getByText('State is required')).toBeVisible();
  await press(other, 'Select state Select');
  await press(other, 'ASSAM');
  await press(other, 'District (Select a district)');
  await press(other, 'JORHAT');
  await write(other, '3, STATION ROAD', 'Edit Info.');
  await version(other, 2).click();
  await expect(other.getByText('3, STATION ROAD')).toBeVisible();
  await version(other, 1).click();
  await expect(other.getByText('1, GHAT ROAD')).toBeVisible();
});

test('members of a wishlist that was deleted can go into another one', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  createWishlist(store, worker, { kind: 'shared', title: 'Gone by noon', ...street });
  addToWishlist(store, worker, wishlists(store).at(-1)!, [gopal]);

  await openDefaulters(page, 'worker');
  const card = cardOf(page, gopal);
  await expect(card).toContainText('Gone by noon');
  await press(page, 'Wishlists');
  const wishlist = cardOf(page, 'Created by');
  await wishlist
    .filter({ hasText: 'Gone by noon' })
    .getByRole('button', { name: 'Delete' })
    .click();
  await press(page, 'Yes, delete');
  await expect(wishlist.filter({ hasText: 'Gone by noon' })).toBeHidden();
  await press(page, 'Back');
  await expect(card).toBeVisible();
  await expect(card).not.toContainText('Gone by noon');
  await expect(card.getByRole('button', { name: 'Add to wishlist' })).toBeEnabled();
});

test('the next page of a list uses the applied filter, not an edited one, and can be retried', async ({
  page,
}) => {
  const asked: string[] = [];
  page.on('request', (request) => {
    const [, query] = request.url().split(/touchlists\/details\/\d+/);
    if (query) asked.push(query);
  });
  await page.route('**/touchlists/details/2?*', (route) => route.abort());
  await openDefaulters(page, 'worker');
  await openFilter(page);
  await page.getByPlaceholder('Search by name').fill('Das');
  await closeFilter(page);

  const again = page.getByRole('button', { name: 'Try again' });
  await scrollTo(page, again);
  await page.unroute('**/touchlists/details/2?*');
  await again.click();
  await expect(again).toBeHidden();
  expect(asked.length).toBeGreaterThan(2);
  expect(new Set(asked).size).toBe(1);
});

/** A defaulter in West Bengal, but in another district than Nadia. */
const someoneElsewhere = ({ store }: Service) =>
  store.members.find((member) => {
    const { state, district, pin } = addressOf(member);
    return isDefaulter(store, member) && state === 'WEST BENGAL' && district !== 'NADIA' && pin;
  })!;

test('a defaulter in another district is found by PIN code alone', async ({ page, service }) => {
  const there = someoneElsewhere(service);
  await delay(page, '**/common/pincodes/*');
  await page.route('**/fw-names*', (route) => route.abort());
  await openDefaulters(page, 'nation');
  await openFilter(page);
  await press(page, 'Select fieldworker Select field worker');
  const workers = page.getByRole('dialog', { name: 'Select field worker' });
  await expect(workers).toContainText('Unable to reach the server');
  await page.keyboard.press('Escape');

  await page.getByPlaceholder('Enter a PIN code').fill(addressOf(there).pin!);
  await press(page, 'Submit');
  await expect(cardOf(page, there.memberKey)).toBeVisible();
});

test('a user without a district of his own gets the wishlists of the whole country', async ({
  page,
  service: { store },
}) => {
  Object.assign(userOf(store, 'nation').profile, { state_name: null, district_name: null });
  await openDefaulters(page, 'nation');
  await tab(page, 'Reached');
  await press(page, 'Wishlists');
  await expect(page.getByRole('heading', { name: 'Global wishlists' })).toBeVisible();
  await expect(cardOf(page, 'WEST BENGAL')).toBeVisible();
});

test('a district’s wishlists lead up to its state, even for a user without the wishlists page', async ({
  page,
  service,
}) => {
  delete userOf(service.store, 'worker').permissions['Global wishlists'];
  await openDefaulters(page, 'worker');
  const asked = page.waitForRequest('**/fetchWishlists?*');
  await press(page, 'Wishlists');
  expect((await asked).url()).not.toMatch(/pincode|memKey/);
  await press(page, 'WEST BENGAL');
  await cardOf(page, 'NADIA').getByRole('button').first().click();
  await expect(page.getByRole('tab', { name: 'Defaulters' })).toBeVisible();
});

test('printing uses the filter as it is set, submitted or not, and applies it to the list', async ({
  page,
  service,
}) => {
  const there = someoneElsewhere(service);
  const { district, pin } = addressOf(there);
  const { permissions, areas } = userOf(service.store, 'worker');
  areas.push({ state: 'WEST BENGAL', district });
  const defaulters = permissions['KX 3.0']['Defaulter List'] as typeof permissions;
  defaulters.Defaulters.default!.PERMISSION!.INDIA = {
    'WEST BENGAL': { NADIA: ['can_mark_reach'], [district!]: ['can_print_datum'] },
  };

  await openDefaulters(page, 'worker');
  const reach = page.getByRole('button', { name: 'Reach', exact: true }).first();
  const print = page.getByRole('button', { name: 'Print' });
  await expect(print).toBeHidden();
  await openFilter(page);
  await press(page, 'Select district NADIA');
  await press(page, district!);
  await closeFilter(page);
  await print.click();
  await expect(toast(page, 'Please select state, district and pincode to print')).toBeVisible();
  await expect(reach).toBeVisible();

  await openFilter(page);
  await press(page, 'Select PIN Select pincode');
  await press(page, pin!);
  await page.getByPlaceholder('Search by serial number').fill(String(there.memberKey));
  await closeFilter(page);
  await expect(reach).toBeVisible();
  await print.click();
  await expect.poll(() => page.frames().length).toBeGreaterThan(1);
  const paper = page.frames().at(-1)!;
  await expect(paper.getByText(`DEFAULTERS (${pin},${district},WB)`)).toBeAttached();
  await expect(paper.getByText(String(there.memberKey))).toBeAttached();
  await expect(page.getByText(`${district}, WEST BENGAL`)).toBeVisible();
  await expect(page.getByRole('article')).toHaveCount(1);
  await expect(cardOf(page, there.memberKey)).toBeVisible();
  await expect(reach).toBeHidden();
});
