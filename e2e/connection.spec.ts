import type { Page } from '@playwright/test';

import { samples } from '../local-service/registry';
import { addToWishlist, createWishlist, wishlists } from '../local-service/shared/wishlists';
import type { Store } from '../local-service/store';
import {
  cardOf,
  expect,
  field,
  goBack,
  hold,
  openFilter,
  openFromMenu,
  press,
  signIn,
  test,
  userOf,
} from './kx';

/** Makes the app give up a request after one second without a byte, instead of 30. */
const hurry = (page: Page) =>
  page.addInitScript(() => {
    const wait = window.setTimeout;
    const hurried = (run: () => void, ms?: number) => wait(run, ms === 30_000 ? 1000 : ms);
    window.setTimeout = hurried as typeof wait;
  });

/** Limits downloads to this many bytes per second from now on. */
async function slowDown(page: Page, downloadThroughput: number) {
  const browser = await page.context().newCDPSession(page);
  const line = { offline: false, latency: 0, uploadThroughput: -1, downloadThroughput };
  await browser.send('Network.emulateNetworkConditions', line);
}

test('a large answer arrives over a slow line, and the user may give it up', async ({ page }) => {
  await hurry(page);
  await signIn(page, 'ritwik');
  await openFromMenu(page, 'Oblate Register');
  await openFilter(page);
  await page.getByRole('button', { name: 'Select state' }).click();
  await press(page, 'WEST BENGAL');
  await page.getByRole('button', { name: 'District' }).click();
  await press(page, 'NADIA');
  await press(page, 'Search');
  await expect(page.getByRole('article').first()).toBeVisible();

  const loader = page.getByRole('progressbar', { name: 'Fetching' });
  await slowDown(page, 5000);
  await press(page, 'Export as PDF');
  await expect(loader).toContainText(/[1-9]%/);
  await press(page, 'Cancel');
  await expect(loader).toBeHidden();

  await press(page, 'Export as PDF');
  await goBack(page);
  await expect(loader).toBeHidden();

  const answer = page.waitForResponse('**/me/oblates');
  const asked = Date.now();
  await press(page, 'Export as PDF');
  await (await answer).finished();
  expect(Date.now() - asked).toBeGreaterThan(2000);
  await expect.poll(() => page.frames().length).toBe(2);
});

test('a form outlives a token that ends while there is no connection', async ({
  page,
  context,
}) => {
  await page.clock.install();
  const signedIn = page.waitForRequest('**/profile');
  await signIn(page, 'ritwik');
  const { 'x-access-token': first } = (await signedIn).headers();
  await openFromMenu(page, 'Oblate Register');
  await press(page, 'Add Oblate');
  await page.getByRole('radio').first().click();
  await press(page, 'Proceed');
  const name = field(page, "Devotee's First name*");
  await name.fill('Subhadra');

  const renewal = page.waitForResponse('**/auth/refresh_token');
  await page.clock.fastForward('50:00');
  await renewal;
  await context.setOffline(true);
  await page.clock.fastForward('15:00');
  await context.setOffline(false);
  await page.route('**/api/**', (route) =>
    route.request().headers()['x-access-token'] === first
      ? route.fulfill({ status: 403, json: {} })
      : route.continue(),
  );
  const places = page.waitForResponse('**/pincodes/741101');
  await field(page, 'PINCODE*').first().fill('741101');
  await page.clock.fastForward(1000);
  expect((await places).status()).toBe(200);
  await expect(name).toHaveValue('SUBHADRA');
});

type Question = {
  /** Opens the screen. */
  open: (page: Page, store: Store) => Promise<void>;
  ask: (page: Page) => Promise<void>;
  /** The button that sends the answer, and the address to which it goes. */
  answer: string;
  address: string;
  /** Leaves the screen, or a part of it, and comes back. */
  comeBack: (page: Page) => Promise<void>;
};

const openDetails = async (page: Page) => {
  await openFromMenu(page, 'Find Details', 'KX 2.0');
  await expect(page.getByRole('article').first()).toBeVisible();
};
const changeTabs = async (page: Page) => {
  await page.getByRole('tab', { name: 'Transfer Requests' }).click();
  await page.getByRole('tab', { name: 'Assigned List' }).click();
};
const nameWishlist = async (page: Page) => {
  await press(page, 'Create a wishlist');
  await page.getByPlaceholder('Enter a wishlist name').fill('By the river');
};
const openWishlist = (page: Page) =>
  cardOf(page, 'Lapsed').getByRole('button', { name: 'View', exact: true }).click();

const questions: Record<string, Question> = {
  'a record that can’t be found': {
    open: openDetails,
    ask: async (page) => {
      await page.getByRole('button', { name: 'More options' }).first().click();
      await press(page, 'Data not found');
    },
    answer: 'Yes, data not-found',
    address: '**/phil-op/not-trackable/*',
    comeBack: changeTabs,
  },
  'a new wishlist of phil records': {
    open: async (page) => {
      await openDetails(page);
      await press(page, 'My wishlist');
    },
    ask: nameWishlist,
    answer: 'Create',
    address: '**/wishlists',
    comeBack: async (page) => {
      await press(page, 'Back');
      await press(page, 'My wishlist');
    },
  },
  'a reach from a wishlist': {
    open: async (page, store) => {
      const worker = userOf(store, 'worker');
      const place = { state: 'WEST BENGAL', district: 'NADIA', pin: '741101' };
      createWishlist(store, worker, { kind: 'shared', title: 'Lapsed', ...place });
      addToWishlist(store, worker, wishlists(store).at(-1)!, [samples.updatedByAnother]);
      await openFromMenu(page, 'Global wishlists');
      await press(page, 'NADIA');
      await page.getByRole('tab', { name: 'Defaulters' }).click();
      await openWishlist(page);
    },
    ask: (page) =>
      cardOf(page, 'Gopal Das').getByRole('button', { name: 'Reach', exact: true }).click(),
    answer: 'Confirm Reach',
    address: '**/touchlist/new',
    comeBack: async (page) => {
      await press(page, 'Back');
      await openWishlist(page);
    },
  },
};

for (const [about, { open, ask, answer, address, comeBack }] of Object.entries(questions)) {
  test(`${about}: a question reopened during its write closes once that has arrived`, async ({
    page,
    service,
  }) => {
    await signIn(page, 'worker');
    await open(page, service.store);
    const goOn = await hold(page, address);
    const sent = page.waitForRequest(address);
    await ask(page);
    await press(page, answer);
    await sent;
    await page.keyboard.press('Escape');
    await comeBack(page);
    await ask(page);
    const question = page.getByRole('button', { name: answer, exact: true });
    await expect(question).toBeVisible();
    goOn();
    await expect(question).toBeHidden();
  });
}
