import { AxeBuilder } from '@axe-core/playwright';
import { test as base, expect, type Locator, type Page, type Route } from '@playwright/test';
import path from 'node:path';

import { createService, type Service } from '../local-service/service';
import type { Store } from '../local-service/store';
import { SAMPLE_PASSWORD } from '../local-service/users';

export { expect };

const webFolder = path.resolve(process.env.KX_WEB_FOLDER ?? 'dist');

/** Each journey has a KX service of its own, with the same records to begin with. */
export const test = base.extend<{ service: Service; other: Page }>({
  // Playwright reads from the first parameter which fixtures the service needs: none.
  // eslint-disable-next-line no-empty-pattern
  service: async ({}, provide) => {
    const service = await createService({ port: 0, webFolder });
    await provide(service);
    await service.close();
  },
  baseURL: ({ service }, provide) => provide(service.address),
  /** The browser of a second user. */
  other: async ({ browser, baseURL }, provide) => {
    const context = await browser.newContext({ baseURL });
    await provide(await context.newPage());
    await context.close();
  },
});

export async function signIn(page: Page, user = 'nation') {
  await page.goto('/');
  await page.getByRole('textbox', { name: 'Email address*' }).fill(`${user}@kx.example`);
  await page.getByRole('textbox', { name: 'Password*' }).fill(SAMPLE_PASSWORD);
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page.getByRole('heading', { name: 'Statistics' })).toBeVisible();
}

/** The user whose e-mail address begins with this name. */
export const userOf = (store: Store, name: string) =>
  store.users.find(({ email }) => email === `${name}@kx.example`)!;

/** A text field by its whole label. */
export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

/** The cards of a list that hold this text. */
export const cardOf = (page: Page, text: string | number) =>
  page.getByRole('article').filter({ hasText: String(text) });

export const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).click();

/** The button's name also tells how many filters are set. */
export const openFilter = (page: Page) =>
  page.getByRole('button', { name: /^Filter(, \d+ set)?$/ }).click();

/** Waits first until a field's list has closed: it has a "Close", too. */
export async function closeFilter(page: Page) {
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await press(page, 'Close');
}

/**
 * Presses the browser's back button, which stands for the phone's. The app then goes forward again,
 * to catch the next press. This waits until it has, because an earlier press would be lost.
 */
export async function goBack(page: Page) {
  await page.goBack();
  await page.waitForFunction('!window.navigation?.canGoForward');
}

/** Taps the same place twice, as a hasty thumb does, whatever has appeared there meanwhile. */
export async function tapTwice(page: Page, target: Locator) {
  await target.click({ trial: true });
  const { x, y, width, height } = (await target.boundingBox())!;
  await page.mouse.click(x + width / 2, y + height / 2);
  await page.waitForTimeout(200);
  await page.mouse.click(x + width / 2, y + height / 2);
}

/** Opens an entry of the side menu, and first the group that holds it. */
export async function openFromMenu(page: Page, entry: string, group?: string) {
  await page.getByRole('button', { name: 'Menu' }).click();
  if (group) await page.getByRole('button', { name: group }).click();
  await page.getByRole('link', { name: entry, exact: true }).click();
}

const passAfter = (page: Page, address: string, wait: () => Promise<unknown>) =>
  page.route(address, async (route) => {
    await wait();
    // The app may have aborted the request meanwhile.
    await route.continue().catch(() => {});
  });

/** Delays the requests to an address, as a poor connection does. */
export const delay = (page: Page, address: string, ms = 1500) =>
  passAfter(page, address, () => new Promise((resolve) => setTimeout(resolve, ms)));

/** Holds the requests to an address until the returned function is called. */
export async function hold(page: Page, address: string) {
  let goOn = () => {};
  const held = new Promise<void>((resolve) => (goOn = resolve));
  await passAfter(page, address, () => held);
  return goOn;
}

/**
 * Plays a fault for the next request to this address; all later ones pass. Playwright's `times: 1`
 * has a race: when its last route ends, the events of a request that is just beginning get lost.
 */
export async function routeNext(
  page: Page,
  address: string,
  play: (route: Route) => Promise<unknown>,
) {
  let isPlayed = false;
  await page.route(address, (route) => {
    if (isPlayed) return route.fallback();
    isPlayed = true;
    return play(route);
  });
}

/** The next request to this address reaches the service, but its answer is lost. */
export const loseAnswer = (page: Page, address: string) =>
  routeNext(page, address, async (route) => {
    await route.fetch();
    await route.abort();
  });

/**
 * Like `loseAnswer`, but the connection stays lost: requests to `reads` fail too, until the
 * returned function is called.
 */
export async function loseConnection(page: Page, address: string, reads: string | RegExp) {
  await routeNext(page, address, async (route) => {
    await route.fetch();
    await page.route(reads, (read) => read.abort());
    await route.abort();
  });
  return () => page.unroute(reads);
}

/** The shared toast with this text. */
export const toast = (page: Page, text: string) =>
  page.getByRole('alert').filter({ hasText: text });

/** Scrolls down, through further pages, until the target is in view. */
export async function scrollTo(page: Page, target: Locator, step = 3000) {
  await page.mouse.move(200, 500);
  await expect(async () => {
    await page.mouse.wheel(0, step);
    await expect(target).toBeInViewport({ timeout: 300 });
  }).toPass();
}

/** The serial number on the first card in view, once the list has come to rest. */
export async function serialAtTop(page: Page) {
  await page.waitForTimeout(1000);
  return page.evaluate(() => {
    const cards = [...document.querySelectorAll('[role=article]')];
    const inView = cards.filter((card) => card.getBoundingClientRect().bottom > 250);
    const top = Math.min(...inView.map((card) => card.getBoundingClientRect().top));
    const first = inView.find((card) => card.getBoundingClientRect().top === top)!;
    return first.textContent.match(/\d{6}/)![0];
  });
}

/** The button that leads to a list's top only shows while the user scrolls up. */
export async function scrollToTop(page: Page) {
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, -20);
  await press(page, 'Scroll to top');
}

/** Fails on serious accessibility problems. Contrast isn't checked: the palette is fixed. */
export async function expectAccessible(page: Page) {
  const { violations } = await new AxeBuilder({ page }).disableRules(['color-contrast']).analyze();
  const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
  expect(serious.map(({ id, nodes }) => `${id}: ${nodes[0].html}`)).toEqual([]);
}
