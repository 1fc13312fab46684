import type { Locator, Page } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import { readFileSync } from 'node:fs';

import { mandirs, transactions } from '../local-service/features/settlements';
import {
  closeFilter,
  delay,
  expect,
  expectAccessible,
  loseAnswer,
  loseConnection,
  openFilter,
  openFromMenu,
  press,
  routeNext,
  scrollTo,
  signIn,
  test,
  toast,
  userOf,
} from './kx';

const cards = (page: Page) => page.getByRole('article');

/** The sum of the last figure of each card; `NaN` while the list is loading. */
async function sum(figures: Locator) {
  const texts = await figures.allTextContents();
  if (!texts.length) return NaN;
  return texts.reduce((total, text) => total + Number(/\d+$/.exec(text)![0]), 0);
}

const picture = { name: 'slip.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('slip') };

/** A transaction's number, by which its card is found again. */
const numberOf = async (card: Locator) => /T(\d+)/.exec((await card.textContent())!)![1];

async function chooseSlip(page: Page, card: Locator) {
  // While it scrolls, the list may show a card twice.
  await expect(card).toHaveCount(1);
  await card.getByRole('button', { name: 'Upload' }).click();
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Upload to click here');
  await (await chooser).setFiles(picture);
}

test('a slip is stored with its payment despite a lost connection', async ({ page, service }) => {
  await signIn(page, 'state');
  await openFromMenu(page, 'VOD', 'KX Unsettled');
  await expect(cards(page)).toHaveCount(1);
  const ofState = await sum(cards(page));
  await press(page, 'WEST BENGAL');
  const nadia = cards(page).filter({ hasText: 'NADIA' });
  await expect(nadia).toBeVisible();
  expect(await sum(cards(page))).toBe(ofState);
  await expectAccessible(page);
  const ofNadia = await sum(nadia);
  await nadia.getByRole('button').last().click();

  const download = page.waitForEvent('download');
  await press(page, 'Print');
  const file = await (await download).path();
  const sheet = strFromU8(unzipSync(readFileSync(file))['xl/worksheets/sheet1.xml']);
  expect(sheet.match(/<row /g)).toHaveLength(1 + ofNadia);

  const upload = page.getByRole('button', { name: 'Upload', exact: true });
  const open = cards(page).filter({ has: upload });
  const number = await numberOf(open.first());
  const card = cards(page).filter({ hasText: `T${number}` });
  const dialog = page.getByRole('dialog', { name: 'Upload document' });
  await card.getByRole('button', { name: 'Upload' }).click();
  await expect(dialog.getByRole('button', { name: 'Submit' })).toBeDisabled();
  await press(page, 'Close');
  await chooseSlip(page, card);
  await page.getByPlaceholder('Enter comments(optional)').fill('From the branch');
  await expectAccessible(page);

  const submit = dialog.getByRole('button', { name: 'Submit' });
  await routeNext(page, '**/upload-files', (route) => route.abort());
  await submit.click();
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  const retake = async (text: string) => {
    const chooser = page.waitForEvent('filechooser');
    await press(page, 'Retake');
    await (await chooser).setFiles({ ...picture, buffer: Buffer.from(text) });
  };
  await retake('right one');
  await page.getByPlaceholder('Enter comments(optional)').fill('From the counter');
  // What was filled in stays while the user looks at another page.
  await press(page, 'Close');
  await openFromMenu(page, 'Master Search');
  await openFromMenu(page, 'VOD', 'KX Unsettled');
  await card.getByRole('button', { name: 'Upload' }).click();
  await expect(page.getByRole('button', { name: 'Retake' })).toBeVisible();
  await loseAnswer(page, '**/upload-files');
  await submit.dblclick();
  await expect(dialog).toBeHidden();
  await expect(card.getByRole('button', { name: 'Uploaded' })).toBeDisabled();
  await card.getByRole('button', { name: 'View Details' }).click();
  await expect(page.getByRole('dialog')).toContainText('From the counter');
  const kept = transactions(service.store).find(({ id }) => id === `bt-${number}`);
  const right = { comment: 'From the counter', file: { bytes: Buffer.from('right one') } };
  expect(kept!.slip).toMatchObject(right);
  await press(page, 'Close');

  // A colleague uploads the next slip first.
  const next = await numberOf(open.first());
  const taken = cards(page).filter({ hasText: `T${next}` });
  await chooseSlip(page, taken);
  transactions(service.store).find(({ id }) => id === `bt-${next}`)!.slip = {
    uploadedBy: userOf(service.store, 'colleague').id,
    uploadedAt: '2026-04-01T10:00:00.000Z',
    comment: 'From the counter',
  };
  await submit.click();
  await expect(toast(page, 'This transaction has a slip already')).toBeVisible();
  await press(page, 'Close');
  await expect(dialog).toBeHidden();
  await taken.getByRole('button', { name: 'View Details' }).click();
  await expect(page.getByRole('dialog')).toContainText('From the counter');
  await press(page, 'Close');

  // The answer is lost with the connection: the card catches up once that is back.
  await scrollTo(page, open.first(), 800);
  const last = await numberOf(open.first());
  const late = cards(page).filter({ hasText: `T${last}` });
  await chooseSlip(page, late);
  const reconnect = await loseConnection(page, '**/upload-files', '**/unsettled-records?*');
  await submit.click();
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await press(page, 'Close');
  await reconnect();
  await expect(late.getByRole('button', { name: 'Uploaded' })).toBeVisible({ timeout: 15_000 });

  // The first picture has arrived. The app must not say so of the one that replaced it.
  await scrollTo(page, open.first(), 800);
  const replaced = cards(page).filter({ hasText: `T${await numberOf(open.first())}` });
  await chooseSlip(page, replaced);
  const goOn = await loseConnection(page, '**/upload-files', '**/unsettled-records?*');
  await submit.click();
  await retake('another one');
  await goOn();
  await submit.click();
  await expect(page.getByText('Your changes were not sent')).toBeVisible();
  await press(page, 'OK');
  await expect(replaced.getByRole('button', { name: 'Uploaded' })).toBeVisible();
});

test('unsettled payments can be filtered by bank, and “No items” never stands for a failed request', async ({
  page,
}) => {
  await page.route('**/settlement/stats*', (route) => route.abort());
  await signIn(page);
  await openFromMenu(page, 'VOD', 'KX Unsettled');
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(page.getByText('No items')).toBeHidden();
  await page.unroute('**/settlement/stats*');
  await press(page, 'Try again');
  await expect(cards(page).first()).toBeVisible();
  const ofAll = await sum(cards(page).first());

  await openFilter(page);
  await press(page, 'Select Bank Select');
  await press(page, 'GANGA BANK');
  await expectAccessible(page);
  await press(page, 'Apply Filters');
  await expect.poll(() => sum(cards(page).first())).toBeLessThan(ofAll);

  // The applied bank also counts in the areas below; one that was only chosen since doesn't.
  const ofBank = await sum(cards(page).first());
  await openFilter(page);
  await press(page, 'Select Bank GANGA BANK');
  await press(page, 'SONAR BANK');
  await closeFilter(page);
  await press(page, (await cards(page).first().getByRole('button').first().textContent())!);
  await expect.poll(() => sum(cards(page))).toBe(ofBank);
  const listed = page.waitForRequest('**/unsettled-records?*');
  await cards(page).first().getByRole('button').last().click();
  expect(new URL((await listed).url()).searchParams.get('bankName')).toBe('GANGA BANK');
  await expect(cards(page).first()).toContainText('GANGA BANK');
  await expect(cards(page).filter({ hasNotText: 'GANGA BANK' })).toHaveCount(0);
  await openFilter(page);
  await expect(page.getByRole('button', { name: 'Select Bank GANGA BANK' })).toBeVisible();
});

test('a mandir shows only its own advance bills, and the list uses only the applied filter', async ({
  page,
  service,
}) => {
  const ofNadia = mandirs(service.store).filter(({ district }) => district === 'NADIA');
  const [one, other] = ofNadia;
  const payment = { day: '2025-06-01', amount: 900, by: 'Asha' };
  one.advances = [{ ...payment, text: 'FOR THE FIRST' }];
  other.advances = [{ ...payment, text: 'FOR THE SECOND' }];
  one.bills = other.bills = [];
  const last = ofNadia.at(-1)!;
  last.advances = one.advances;
  last.bills = [];

  await signIn(page);
  await openFromMenu(page, 'Mandir bills', 'KX Unsettled');
  await press(page, 'WEST BENGAL');
  await press(page, 'NADIA');
  const cardOf = (code: string) => cards(page).filter({ hasText: code });
  await expectAccessible(page);

  // The first answer comes after the second.
  await delay(page, `**/advance?mandirCode=${one.code}*`);
  await cardOf(one.code).getByRole('button', { name: '900' }).click();
  await cardOf(other.code).getByRole('button', { name: '900' }).click();
  const sheet = page.getByRole('dialog', { name: 'All advance bills' });
  await expect(sheet).toContainText('FOR THE SECOND');
  await page.waitForTimeout(2000);
  await expect(sheet).not.toContainText('FOR THE FIRST');
  await expectAccessible(page);
  await press(page, 'Close');

  // The filter is changed but not applied: further pages must still match the list on screen.
  await openFilter(page);
  await press(page, 'Clear Select district');
  await press(page, 'Select Financial year Select');
  await page.getByRole('button', { name: '2020-2021' }).click();
  await closeFilter(page);
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await scrollTo(page, cardOf(last.code));
  const pages = asked.filter((url) => url.includes('eshtablishment/unsettled'));
  expect(pages.length).toBeGreaterThan(0);
  expect(pages.filter((url) => !/uiDistrict=NADIA&fy=&/.test(url))).toEqual([]);
});

test('the menu hides accounts and settlements from users without the rights', async ({ page }) => {
  await signIn(page, 'fewest');
  await press(page, 'Menu');
  await expect(page.getByRole('link', { name: 'Master Search' })).toBeVisible();
  await expect(page.getByText(/Account|Unsettled/)).toHaveCount(0);
});
