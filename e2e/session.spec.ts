import type { Page } from '@playwright/test';

import { SAMPLE_PASSWORD } from '../local-service/users';
import { restructuredPermissionsV3 } from '../src/session/menu';
import {
  expect,
  expectAccessible,
  goBack,
  hold,
  openFromMenu,
  press,
  signIn,
  test,
  toast,
  userOf,
} from './kx';

const email = (page: Page) => page.getByRole('textbox', { name: 'Email address*' });
const password = (page: Page) => page.getByRole('textbox', { name: 'Password*' });
const login = (page: Page) => page.getByRole('button', { name: 'Login' });
const title = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('a user signs in, finds his pages in the menu and signs out', async ({ page }) => {
  await signIn(page);
  await expectAccessible(page);
  await openFromMenu(page, 'Find Details', 'KX 2.0');
  await expect(title(page, 'Find details')).toBeVisible();
  await page.getByRole('button', { name: 'Menu' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Logout' }).click();
  await expect(email(page)).toHaveValue('');
});

test('sign-in says what is wrong, and what was typed stays', async ({ page, context }) => {
  await page.goto('/');
  await password(page).press('Enter');
  await expect(page.getByText('Email is required')).toBeVisible();
  await expect(page.getByText('Password is required')).toBeVisible();
  await email(page).fill('nation@kx');
  await password(page).fill('sample');
  await expect(page.getByText('Enter a valid Gmail address')).toBeVisible();
  await expect(page.getByText(/^Password must have 8\+ chars/)).toBeVisible();
  await expect(login(page)).toBeDisabled();
  await expectAccessible(page);

  await email(page).fill(' nation@kx.example ');
  await password(page).fill('Wrong@123');
  await login(page).click();
  await expect(toast(page, 'Invalid email or password')).toBeVisible();

  await page.route('**/auth/signin', (route) =>
    route.fulfill({ status: 502, contentType: 'text/html', body: '<html><h1>502</h1></html>' }),
  );
  await login(page).click();
  await expect(toast(page, 'Our servers are currently down.')).toBeVisible();

  await context.setOffline(true);
  await expect(page.getByText('No internet connection')).toBeVisible();
  await expect(login(page)).toBeDisabled();
  await context.setOffline(false);
  await expect(page.getByText('No internet connection')).toBeHidden();

  await page.unroute('**/auth/signin');
  await password(page).fill(SAMPLE_PASSWORD);
  await login(page).click();
  await expect(title(page, 'Statistics')).toBeVisible();
});

test('no icon shows as a box before its font is there', async ({ page }) => {
  const sendFonts = await hold(page, '**/vector-icons/**');
  await signIn(page);
  // Finds icons by their characters, whatever font draws them.
  const icons = page.getByText(/[\uE000-\uF8FF]/);
  await page.getByRole('button', { name: 'INDIA' }).click();
  await expect(page.getByRole('button', { name: 'WEST BENGAL' })).toBeVisible();
  await press(page, 'WEST BENGAL');
  await expect(page.getByRole('button', { name: 'NADIA' })).toBeVisible();
  expect(await icons.count()).toBe(0);
  sendFonts();
  await expect(icons.filter({ visible: true }).first()).toBeVisible();
});

test('the menu of the user with the fewest rights shows two pages, and no empty group', async ({
  page,
  service: { store },
}) => {
  const { default: group } = userOf(store, 'nation').permissions['KX 2.0'];
  userOf(store, 'fewest').permissions['KX 2.0'] = { default: group };
  await signIn(page, 'fewest');
  await page.getByRole('button', { name: 'Menu' }).click();
  await expect(page.getByRole('link')).toHaveText(['Statistics', 'Master Search']);
});

test('a wide window keeps the menu beside the pages, and each of the 26 opens', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 1000, height: 1400 });
  await signIn(page);
  const menu = restructuredPermissionsV3(service.store.users[0].permissions);
  const entries = menu.flatMap((entry) =>
    (entry.isColapsible ? entry.subMenu : [entry]).map(({ labelName: name }) => ({
      group: entry.isColapsible && entry.labelName,
      name,
    })),
  );
  expect(entries).toHaveLength(26);
  for (const { group, name } of entries) {
    const entry = page.getByRole('link', { name, exact: true });
    if (group && !(await entry.isVisible()))
      await page.getByRole('button', { name: group }).click();
    await entry.click();
    await expect(entry).toHaveAttribute('aria-current', 'page');
    await expect(page.getByRole('heading').first()).toBeVisible();
    // A page may open a sheet by itself.
    await page.keyboard.press('Escape');
  }
});

test('the chosen appearance is there after a restart', async ({ page }) => {
  await signIn(page);
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Appearance' }).click();
  await page.getByRole('radio', { name: 'dark' }).click();
  await page.reload();
  await expect(title(page, 'Login to kx')).toHaveCSS('color', 'rgb(214, 210, 206)');
});

test('back closes what lies on top, then goes back through the pages', async ({ page }) => {
  await signIn(page);
  await openFromMenu(page, 'KXNF');
  await openFromMenu(page, 'Update');
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  const question = page.getByText('Are you sure you want to logout?');
  const menuEntry = page.getByRole('link', { name: 'KXNF' });

  await expect(question).toBeVisible();
  await goBack(page);
  await expect(question).toBeHidden();
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await expect(menuEntry).toBeVisible();
  await goBack(page);
  await expect(menuEntry).toBeHidden();
  await expect(title(page, 'Update')).toBeVisible();
  await goBack(page);
  await expect(title(page, 'KXNF')).toBeVisible();
  await goBack(page);
  await expect(title(page, 'Statistics')).toBeVisible();
  await goBack(page);
  await expect(toast(page, 'Press back again to exit')).toBeVisible();
  await expect(title(page, 'Statistics')).toBeVisible();
});

test('keyboard focus moves into a menu or sheet, and back when it closes', async ({ page }) => {
  await signIn(page);
  const menu = page.getByRole('button', { name: 'Menu' });
  await menu.press('Enter');
  await expect(page.getByRole('button', { name: 'Profile Nirmal Roy' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(menu).toBeFocused();

  await menu.press('Enter');
  await page.getByRole('link', { name: 'Master Search' }).press('Enter');
  const search = page.getByPlaceholder('Search by any name or sl no');
  await search.fill('100000');
  await search.press('Enter');
  const more = page.getByRole('button', { name: 'More details' });
  await more.press('Enter');
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Close' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(more).toBeFocused();
});

test('a token is renewed before it expires', async ({ page }) => {
  await page.clock.install();
  await signIn(page);
  const renewal = page.waitForResponse('**/auth/refresh_token');
  await page.clock.fastForward('59:30');
  expect((await renewal).status()).toBe(200);
  await expect(title(page, 'Statistics')).toBeVisible();
});

test('a token that the service refuses ends the session', async ({ page, service }) => {
  await page.clock.install();
  await signIn(page);
  service.endTokens();
  await page.clock.fastForward('59:30');
  await expect(login(page)).toBeVisible();
  await expect(title(page, 'Statistics')).toBeHidden();
  await expect(page.getByRole('textbox', { name: 'Password*' })).toHaveValue('');
});
