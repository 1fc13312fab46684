import type { Page } from '@playwright/test';

import { expect, field, openFilter, openFromMenu, press, signIn, test } from './kx';

/** Gives requests up after a second without a byte. */
const hurry = (page: Page) =>
  page.addInitScript(() => {
    const wait = window.setTimeout;
    const hurried = (run: () => void, ms?: number) => wait(run, ms === 30_000 ? 1000 : ms);
    window.setTimeout = hurried as typeof wait;
  });

/** Brings so many bytes each second from now on. */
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
  await page.goBack();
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
