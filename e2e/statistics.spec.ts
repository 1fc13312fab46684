import type { Page } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import { readFileSync } from 'node:fs';

import { isStagnant, membersIn } from '../local-service/shared/members';
import { fileCorrection } from '../local-service/shared/corrections';
import { samples } from '../local-service/registry';
import {
  expect,
  expectAccessible,
  goBack,
  hold,
  openFilter,
  press,
  signIn,
  test,
  toast,
  userOf,
} from './kx';

const card = (page: Page, title: string) =>
  page.getByRole('article').filter({ has: page.getByText(title, { exact: true }) });

/** One line of a card, with its label and its figure: "Stagnant11". */
const line = (page: Page, title: string, label: string) =>
  card(page, title).getByText(label, { exact: true }).locator('..');

const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click();

/** The area on screen, and the trail that leads to it. */
const place = (page: Page) => page.locator('button[aria-current=page]');
const trail = (page: Page) => place(page).locator('../..').getByRole('button');

async function goDown(page: Page, ...places: string[]) {
  for (const name of places) {
    await press(page, name);
    await expect(place(page)).toHaveText(name);
  }
}

async function narrowTo(page: Page, state: string, district: string) {
  await openFilter(page);
  await page.getByRole('button', { name: /^Select state select/i }).click();
  await press(page, state);
  await page.getByRole('button', { name: 'District (Select a district)' }).click();
  await press(page, district);
  await press(page, 'Apply Filters');
  await expect(trail(page)).toHaveText(['All countries', 'INDIA', state, district]);
}

test('figures lead from the country to a PIN code and back, and change with the records', async ({
  page,
  service,
}) => {
  const { store } = service;
  const [user] = store.users;
  const nadia = { state: 'WEST BENGAL', district: 'NADIA' };
  const stagnantIn = (area: object) => membersIn(store, user, area).filter(isStagnant).length;

  await signIn(page);
  await expect(line(page, 'INDIA', 'Stagnant')).toHaveText(`Stagnant${stagnantIn({})}`);
  await expectAccessible(page);
  await goDown(page, 'INDIA', 'WEST BENGAL');
  const before = stagnantIn(nadia);
  await expect(line(page, 'NADIA', 'Stagnant')).toHaveText(`Stagnant${before}`);
  await goDown(page, 'NADIA');
  await expect(line(page, '741101', 'Stagnant')).toHaveText(
    `Stagnant${stagnantIn({ ...nadia, pin: '741101' })}`,
  );
  await expect(trail(page)).toHaveText(['All countries', 'INDIA', 'WEST BENGAL', 'NADIA']);

  const member = membersIn(store, user).find(({ memberKey }) => memberKey === samples.updatable)!;
  fileCorrection(store, user, member, { memStatus: 2 });
  await press(page, 'WEST BENGAL');
  await expect(line(page, 'NADIA', 'Stagnant')).toHaveText(`Stagnant${before - 1}`);
  await press(page, 'All countries');
  await expect(line(page, 'INDIA', 'Stagnant')).toHaveText(`Stagnant${stagnantIn({})}`);
});

const [bengal, nadia] = ['WEST BENGAL', 'NADIA'];

const starts = [
  { user: 'state', way: [bengal], first: 'KOLKATA', exports: true, next: nadia, then: '741101' },
  {
    user: 'district',
    way: [bengal, nadia],
    first: '741101',
    exports: true,
    next: bengal,
    then: nadia,
  },
  { user: 'several', way: [], first: 'ASSAM', exports: true, next: 'ODISHA', then: 'PURI' },
  {
    user: 'fewest',
    way: [bengal, nadia],
    first: '741101',
    exports: false,
    next: bengal,
    then: nadia,
  },
];

for (const { user, way, first, exports, next, then } of starts) {
  test(`${user}@kx.example starts where his rights begin, and moves within them`, async ({
    page,
  }) => {
    await signIn(page, user);
    await expect(card(page, first)).toBeVisible();
    await expect(trail(page)).toHaveText(['All countries', 'INDIA', ...way]);
    await expect(page.getByRole('button', { name: 'Export' })).toHaveCount(exports ? 1 : 0);
    await press(page, next);
    await expect(card(page, then)).toBeVisible();
    await expect(page.getByRole('button', { name: 'All countries' })).toBeDisabled();
  });
}

test('a figure can be opened only where the user has the right', async ({ page, service }) => {
  const { permissions } = userOf(service.store, 'several');
  const statistics = permissions.Statistics as typeof permissions;
  statistics['All Reports'].default!.PERMISSION!.INDIA = {
    ASSAM: { ALL: ['can_view_inactive_datum'] },
    ODISHA: { ALL: ['can_view_active_datum', 'can_print_datum'] },
  };
  await signIn(page, 'several');
  const link = (state: string, label: string) => line(page, state, label).getByRole('button');
  await expect(link('ODISHA', 'Active')).toBeVisible();
  await expect(link('ODISHA', 'Inactive')).toBeHidden();
  await expect(link('ASSAM', 'Active')).toBeHidden();
  await expect(page.getByRole('button', { name: 'Export' })).toBeHidden();
  await goDown(page, 'ODISHA');
  await expect(page.getByRole('button', { name: 'Export' })).toBeVisible();
  await press(page, 'INDIA');
  await link('ASSAM', 'Inactive').click();
  await expect(page.getByRole('heading', { name: 'Inactive Datum' })).toBeVisible();
});

test('a filter narrows a report, and its workbook holds what is on screen', async ({ page }) => {
  await signIn(page);
  await expect(card(page, 'INDIA')).toBeVisible();
  await narrowTo(page, 'ODISHA', 'PURI');
  await expect(card(page, '752001')).toBeVisible();

  await press(page, 'Export');
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    press(page, 'Export as Excel'),
  ]);
  expect(download.suggestedFilename()).toMatch(/^All Reports \(OD, Puri\) \d\d-\d\d-\d{4}\.xlsx$/);
  const sheet = unzipSync(readFileSync(await download.path()))['xl/worksheets/sheet1.xml'];
  expect(strFromU8(sheet)).toContain('752001');

  await openTab(page, 'Visit Report');
  await expect(card(page, 'INDIA')).toBeVisible();
  await narrowTo(page, 'WEST BENGAL', 'NADIA');
  await expect(page.getByRole('radio', { name: 'User Wise' })).toBeChecked();
  await expect(page.getByRole('button', { name: /@kx\.example/ }).first()).toBeVisible();
});

test('a filter that narrows nothing can’t be applied, nor one with half a PIN code', async ({
  page,
}) => {
  await signIn(page);
  await openTab(page, 'IV Deposit Report');
  await openFilter(page);
  const apply = page.getByRole('button', { name: 'Apply Filters' });
  const pin = page.getByRole('textbox', { name: 'PIN code*' });
  await expect(pin).toBeVisible();
  await expect(apply).toHaveCount(0);
  await pin.fill('7411');
  await expect(apply).toHaveCount(0);
  await pin.fill('741101');
  await apply.click();
  await expect(trail(page)).toHaveText(['All countries', 'INDIA', bengal, nadia, '741101']);
  await openFilter(page);
  await expect(apply).toBeVisible();
  await pin.fill('7411');
  await expect(apply).toHaveCount(0);
  await press(page, 'Clear all');
  await expect(apply).toHaveCount(0);
});

test('a role cleared from the filter no longer affects the next area that is opened', async ({
  page,
}) => {
  await signIn(page);
  await openTab(page, 'User Login Report');
  await goDown(page, 'INDIA', bengal);
  const figures = card(page, nadia);
  const ofAll = (await figures.textContent())!;
  await press(page, 'INDIA');

  await openFilter(page);
  await press(page, '+ Add Role Type');
  await page.getByRole('checkbox', { name: 'FIELD WORKER' }).click();
  await press(page, 'Done');
  await press(page, 'Apply Filters');
  await goDown(page, bengal);
  await expect(figures).not.toHaveText(ofAll);

  await openFilter(page);
  await press(page, 'Clear all');
  await expect(page.getByRole('button', { name: 'Apply Filters' })).toBeVisible();
  await press(page, 'Close');
  await press(page, 'INDIA');
  await goDown(page, bengal);
  await expect(figures).toHaveText(ofAll);
});

test('a filter without an area keeps the current area, and the list behind a figure names its period', async ({
  page,
}) => {
  await signIn(page, 'district');
  await openTab(page, 'Defaulter dynamics report');
  await press(page, '741101');
  const way = ['All countries', 'INDIA', bengal, nadia, '741101'];
  await expect(trail(page)).toHaveText(way);
  await openFilter(page);
  await press(page, 'Clear all');
  await press(page, 'Apply Filters');
  await expect(page.getByRole('heading', { name: 'Statistics' })).toBeVisible();
  await expect(trail(page)).toHaveText(way);

  await page.getByRole('article').getByRole('button').first().click();
  await expect(page.getByText(/^\(\d+ \w+ \d{4} - +\d+ \w+ \d{4}\)$/)).toBeVisible();
});

test('a double tap on an area leads one step down, not two', async ({ page }) => {
  await signIn(page);
  const { x, y } = (await page.getByRole('button', { name: 'INDIA' }).boundingBox())!;
  const tap = () => page.mouse.click(x + 50, y + 20);
  // However slow this machine is, hardly any time passes between the two taps.
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000);
  await tap();
  await expect(async () => {
    await page.clock.runFor(20);
    expect(await card(page, 'WEST BENGAL').isVisible()).toBe(true);
  }).toPass();
  await tap();
  await page.clock.runFor(500);
  await expect(trail(page)).toHaveText(['All countries', 'INDIA']);
  await tap();
  await expect(trail(page)).toHaveText(['All countries', 'INDIA', 'WEST BENGAL']);
});

test('a failed request leaves no other area’s figures on screen, and keeps the filter as it was', async ({
  page,
}) => {
  await signIn(page);
  await goDown(page, 'INDIA');
  await expect(card(page, 'ASSAM')).toBeVisible();

  await page.route('**/stateWise-count*', (route) => route.abort());
  await press(page, 'ASSAM');
  await expect(trail(page)).toHaveText(['All countries', 'INDIA', 'ASSAM']);
  await expect(page.getByRole('article')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();

  await openFilter(page);
  await press(page, 'Clear Select state');
  await press(page, 'Select state Select');
  await press(page, 'BIHAR');
  // This failure has a text of its own, so that no earlier toast can be taken for it.
  await page.route('**/stateWise-count*', (route) =>
    route.fulfill({ status: 500, json: { message: 'Bihar is being counted' } }),
  );
  const apply = page.getByRole('button', { name: 'Apply Filters' });
  await Promise.all([toast(page, 'Bihar is being counted').waitFor(), apply.click()]);
  await expect(page.getByRole('button', { name: 'Select state BIHAR' })).toBeVisible();
  await page.unroute('**/stateWise-count*');
  await apply.click();
  await expect(card(page, 'PATNA')).toBeVisible();

  await openFilter(page);
  await page.route('**/stateWise-count*', (route) =>
    route.fulfill({ status: 500, json: { message: 'Bihar is being counted again' } }),
  );
  await Promise.all([toast(page, 'Bihar is being counted again').waitFor(), apply.click()]);
  await press(page, 'Close');
  await expect(card(page, 'PATNA')).toBeVisible();
});

test('a late answer never shows under another area', async ({ page }) => {
  await signIn(page);
  await goDown(page, 'INDIA');
  const release = await hold(page, '**/stateWise-count?uiState=ASSAM*');
  await press(page, 'ASSAM');
  await press(page, 'INDIA');
  await expect(card(page, 'BIHAR')).toBeVisible();
  release();
  await page.waitForTimeout(300);
  await expect(card(page, 'CACHAR')).toHaveCount(0);
  await expect(card(page, 'BIHAR')).toBeVisible();
});

test('a district’s report can be shown by user or PIN code, and searched', async ({ page }) => {
  await signIn(page, 'district');
  await openTab(page, 'Visit Report');
  const byUser = page.getByRole('radio', { name: 'User Wise' });
  await expect(byUser).toBeChecked();
  await expect(page.getByRole('button', { name: /@kx\.example/ }).first()).toBeVisible();
  await page.getByRole('radio', { name: 'Pincode Wise' }).click();
  await expect(card(page, '741101')).toBeVisible();

  await openTab(page, 'Reach Report');
  await expect(card(page, '741102')).toBeVisible();
  await press(page, 'Search');
  await page.getByPlaceholder('Search in displayed result').fill('1101');
  await expect(page.getByRole('article')).toHaveCount(1);
  await press(page, 'Search');
  await expect(card(page, '741102')).toBeVisible();

  await openTab(page, 'IV Deposit Report');
  const search = page.getByPlaceholder('Search by anything');
  await search.fill('741102');
  await openTab(page, 'Reach Report');
  await openTab(page, 'IV Deposit Report');
  await expect(search).toHaveValue('');
});

test('a figure in “My Stats” opens the work history, and “Back” returns', async ({ page }) => {
  await signIn(page);
  await openTab(page, 'My Stats');
  await page.getByRole('button', { name: /^Total Rejected/ }).click();
  await expect(page.getByRole('heading', { name: 'Work History' })).toBeVisible();
  await press(page, 'Back');
  await expect(page.getByText('Welcome, Nirmal!')).toBeVisible();
});

test('a user finds his own figures, a worker’s oblations and a family’s entries', async ({
  page,
  service: { store },
}) => {
  await signIn(page, 'ritwik');
  await openTab(page, 'My Stats');
  await expect(page.getByText('Welcome, Dilip Chandra!')).toBeVisible();
  await expect(page.getByText('KX Added Online').locator('..')).toContainText('2');

  await openTab(page, 'Oblate Statistics');
  await page.getByRole('textbox', { name: 'Worker name' }).pressSequentially('dil');
  await page.getByRole('button', { name: /^Dilip Chandra Bhattacharya/ }).click();
  await press(page, 'Check');
  await expect(page.getByRole('article')).toContainText('RC1001');
  const { name, code } = store.workers[1];
  await page.getByRole('textbox', { name: 'Worker name' }).fill(name.slice(0, 3));
  await page.getByRole('button', { name }).first().click();
  await press(page, 'Check');
  await expect(page.getByRole('article')).toContainText(code);

  await openTab(page, 'Ritwik Report');
  await page.getByRole('textbox', { name: 'Enter Family Code*' }).fill(samples.ritwikFamily);
  await press(page, 'Check');
  await page.getByRole('article').first().getByRole('button').click();
  await expect(page.getByRole('button', { name: 'FINANCIAL YEAR' })).toBeVisible();
  await expect(card(page, 'KX Received Velmar').first()).toBeVisible();
  await goBack(page);
  await expect(page.getByRole('textbox', { name: 'Enter Family Code*' })).toHaveValue(
    samples.ritwikFamily,
  );
});

test('phil wishlists can be printed, and never show under another worker', async ({ page }) => {
  await signIn(page, 'district');
  await openTab(page, 'Phase 2');
  await press(page, 'fewest@kx.example');
  const lists = page.getByRole('dialog', { name: 'My wishlists' });
  const first = lists.getByRole('button', { name: /^Print/ }).first();
  await first.click();
  await expect(async () => {
    const paper = await page.frames().at(-1)!.content();
    expect(paper).toContain("<h1>fewest@kx.example's PIN 741102</h1>");
  }).toPass();
  await press(page, 'Close');

  await page.route('**/phil/wishlists/*', (route) => route.abort());
  await press(page, 'forgetful@kx.example');
  await expect(lists.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(first).toBeHidden();
});

test('the leaderboard shows the top users, and leads back to the statistics', async ({ page }) => {
  await signIn(page, 'state');
  await page.getByRole('button', { name: 'Leaderboard' }).dblclick();
  await expect(page.getByText('TOP FIELD LEVEL USERS')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Export' })).toHaveCount(0);
  await openFilter(page);
  await page.getByRole('textbox', { name: 'From date' }).fill('2025-01-01');
  await press(page, 'Apply Filters');
  await expect(toast(page, 'Select to-date')).toBeVisible();
  await press(page, 'Close');
  await press(page, 'Back to Stats');
  await expect(card(page, 'KOLKATA')).toBeVisible();
});
