import type { Page } from '@playwright/test';

import { wishlistItems } from '../local-service/shared/wishlists';
import {
  expect,
  expectAccessible,
  goBack,
  openFilter,
  press,
  signIn,
  test,
  toast,
  userOf,
} from './kx';

const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click();

const cards = (page: Page) => page.getByRole('article');

/** A figure of less than ten: on a high screen all its members are drawn at once. */
const figure = (page: Page, label: string) =>
  cards(page)
    .getByText(label, { exact: true })
    .locator('..')
    .getByRole('button', { name: /^\d$/ })
    .first();

type Case = { tab: string; label: string; byPin?: boolean; sent: Record<string, string> };

const figures: Case[] = [
  { tab: 'All Reports', label: 'Active', sent: { status: 'active', pageSize: '200' } },
  { tab: 'All Reports', label: 'Inactive', sent: { status: 'inactive', pageNo: '1' } },
  { tab: 'All Reports', label: 'Stagnant', sent: { pageNo: '1', pageSize: '200' } },
  { tab: 'Stag WishList Report', label: 'Wishlist count', sent: { mode: '3' } },
  { tab: 'Visit Report', label: 'Total visited data', sent: { pageNo: '1' } },
  { tab: 'Visit Report', label: 'Total visited', byPin: true, sent: { pageNo: '1' } },
  { tab: 'Reach Report', label: 'Total Reached', sent: { type: 'REACHED', key: '' } },
  { tab: 'Reach Report', label: 'Total Restored', sent: { type: 'RESTORED', key: '1' } },
  { tab: 'Defaulter dynamics report', label: 'Newly Added', sent: { key: '0', isPrint: 'true' } },
  { tab: 'Defaulter dynamics report', label: 'Cleared', sent: { key: '1' } },
  { tab: 'Defaulter dynamics report', label: 'Phil Cleared', sent: { key: '2' } },
  { tab: 'Defaulter dynamics report', label: 'Inactive/Reset Cleared', sent: { key: '3' } },
];

/** Parameters for the screen alone: the service would misunderstand them. */
const kept = ['userName', 'type=NEW', 'status=stagnant'];

test('each figure leads to as many members as it says, and back to the same place', async ({
  page,
}) => {
  test.slow();
  await page.setViewportSize({ width: 390, height: 4000 });
  await signIn(page, 'district');
  for (const { tab, label, byPin, sent } of figures) {
    await test.step(`${tab}: ${label}`, async () => {
      await openTab(page, tab);
      if (byPin) await page.getByRole('radio', { name: 'Pincode Wise' }).click();
      const count = Number(await figure(page, label).innerText());
      const asked = page.waitForRequest((request) => request.url().includes('uiDistrict=NADIA'));
      await figure(page, label).click();
      const { search, searchParams } = new URL((await asked).url());
      expect(Object.fromEntries(searchParams)).toMatchObject(sent);
      expect(kept.filter((one) => search.includes(one))).toEqual([]);
      await expect(page.getByRole('button', { name: 'Back' })).toBeVisible();
      await expect(cards(page)).toHaveCount(count);
      await press(page, 'Back');
      await expect(figure(page, label)).toBeVisible();
    });
  }
});

test('the rejections of a worker can be filtered by type', async ({ page }) => {
  await signIn(page, 'district');
  await openTab(page, 'Rejections Report');
  const worker = cards(page)
    .filter({ has: page.getByText(/^DA rejected count$/) })
    .filter({ hasNotText: /[DS][AU] rejected count0/ })
    .first();
  const rejected = Number((await worker.innerText()).match(/DA rejected count\s+(\d+)/)![1]);
  await worker.getByRole('button').click();
  await press(page, 'Type of rejection');
  await expectAccessible(page);
  await press(page, 'DA Rejected');
  await expect(cards(page).getByText('SU Rejected', { exact: true })).toHaveCount(0);
  await expect(cards(page)).toHaveCount(rejected);
});

test('the figure of a wishlist goes down when a worker removes a member from the list behind it', async ({
  page,
  service: { store },
}) => {
  await signIn(page, 'worker');
  await openTab(page, 'Stag WishList Report');
  const own = cards(page).filter({ hasText: 'worker@kx.example' });
  await own.getByText('Wishlist count').locator('..').getByRole('button').first().click();
  const added = cards(page).getByText('Added to wishlist').locator('..').getByRole('button');
  const before = Number(await added.innerText());
  await added.click();

  const list = page.getByRole('dialog');
  const first = list.getByRole('article').first();
  const serial = Number(await first.getByRole('button', { name: /^Copy/ }).innerText());
  await expectAccessible(page);
  await first.getByRole('button', { name: 'Delete' }).click();
  await press(page, 'Yes, delete');
  await expect(list.getByRole('button', { name: `Copy ${serial}` })).toHaveCount(0);
  expect(wishlistItems(store).some(({ memberKey }) => memberKey === serial)).toBe(false);

  await list.getByPlaceholder('Search by serial no.').fill('4000000');
  await expect(list.getByRole('article').first()).toBeVisible();
  await list.getByPlaceholder('Search by serial no.').fill('40000000');
  await expect(list.getByText('No data found')).toBeVisible();
  await list.getByPlaceholder('Search by serial no.').fill('');
  await expect(list.getByRole('article').first()).toBeVisible();

  // By now the list shows the members that any user has added.
  await press(page, 'Search contributor user');
  await expect(page.getByRole('button', { name: 'All' })).toHaveAttribute('aria-current', 'true');
  const { id } = userOf(store, 'worker');
  const asked = page.waitForRequest(/fetchWishlistItems/);
  await page.getByRole('button', { name: 'worker@kx.example' }).click();
  expect(new URL((await asked).url()).searchParams.get('userId')).toBe(String(id));
  await expect(page.getByRole('dialog', { name: 'Select a Field worker' })).toBeHidden();
  await list.getByRole('button', { name: 'Close' }).click();
  await expect(added).toHaveText(String(before - 1));
  await expect(list).toBeHidden();
  await press(page, 'Back');
  const reported = own.getByText('Data added to wishlist').locator('..').first();
  await expect(reported).toHaveText(`Data added to wishlist${before - 1}`);
});

test('the members behind a figure can be searched, and loaded again after a lost connection', async ({
  page,
}) => {
  await signIn(page, 'district');
  await openTab(page, 'Reach Report');
  await page.route('**/fetchReachData*', (route) => route.abort());
  const reached = cards(page).getByText('Reached').locator('..').getByRole('button').first();
  await reached.click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await page.unroute('**/fetchReachData*');
  await press(page, 'Try again');
  await expect(cards(page).first()).toBeVisible();

  const serial = await page.getByRole('button', { name: /^Copy/ }).first().innerText();
  await press(page, 'Search');
  await page.getByPlaceholder('Search in displayed result').fill('nobody at all');
  await expect(page.getByText('No Data found')).toBeVisible();
  await page.getByPlaceholder('Search in displayed result').fill(` ${serial} `);
  await expect(cards(page)).toHaveCount(1);
  await press(page, 'Search');
  await expect(page.getByPlaceholder('Search in displayed result')).toHaveCount(0);
  await expect(cards(page)).toHaveCount(1);
});

test('the list behind a reach figure for a chosen period says that it covers all days', async ({
  page,
}) => {
  await signIn(page, 'district');
  await openTab(page, 'Reach Report');
  await openFilter(page);
  await page.getByRole('textbox', { name: 'Start Date' }).fill('2020-01-01');
  await press(page, 'Apply Filters');
  await expect(page.getByRole('heading', { name: 'Statistics' })).toBeVisible();
  await figure(page, 'Total Reached').click();
  await expect(page.getByText('(All days)')).toBeVisible();
});

test('a leaderboard leads to all its users, and each user to his workdays', async ({ page }) => {
  await signIn(page, 'state');
  await press(page, 'Leaderboard');
  await press(page, 'TOP FIELD LEVEL USERS');
  await expect(page.getByRole('heading', { name: 'Effort-Field level(IN)' })).toBeVisible();
  const users = page.getByRole('button', { name: /, WB/ });
  await expect(users.nth(6)).toBeVisible();
  await expectAccessible(page);

  await openFilter(page);
  await press(page, 'Effort by Field level');
  await press(page, 'District level');
  // The heading still names the rows on screen, not what is being chosen in the filter.
  await expect(page.getByText('Effort-Field level(IN)')).toBeVisible();
  const from = page.getByRole('textbox', { name: 'From date' });
  await from.fill('2024-01-01');
  await press(page, 'Apply Filters');
  await expect(toast(page, 'Select a to-date')).toBeVisible();
  // This day is too early and is refused. The former one must not stay in its place.
  await from.fill('2021-01-01');
  await from.blur();
  await expect(from).toHaveValue('');
  await page.route('**/leaderBoard/*', (route) => route.abort());
  await press(page, 'Apply Filters');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Filter by effort' })).toBeVisible();
  await page.unroute('**/leaderBoard/*');
  await press(page, 'Apply Filters');
  await expect(page.getByRole('heading', { name: 'Filter by effort' })).toHaveCount(0);

  await users.last().click();
  const days = page.getByRole('dialog');
  await expect(days.getByText('Working date').first()).toBeVisible();
  await goBack(page);
  await expect(users.first()).toBeVisible();
});
