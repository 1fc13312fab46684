import type { Page } from '@playwright/test';

import { samples } from '../local-service/registry';
import {
  cardOf,
  expect,
  expectAccessible,
  openFromMenu,
  scrollTo,
  serialAtTop,
  signIn,
  test,
  toast,
} from './kx';

async function openSearch(page: Page, tab?: string, user?: string) {
  await signIn(page, user);
  await openFromMenu(page, 'Master Search');
  if (tab) await page.getByRole('tab', { name: tab }).click();
}

async function searchEverywhere(page: Page, text: string) {
  const box = page.getByRole('textbox', { name: 'Search by any name or sl no' });
  await box.fill(text);
  await box.press('Enter');
  return box;
}

test('a record opened and closed leaves search, filter and place as they were', async ({
  page,
}) => {
  await openSearch(page);
  const search = await searchEverywhere(page, 'das');
  await expect(cardOf(page, samples.updatable)).toBeVisible();
  await expectAccessible(page);

  const filter = page.getByRole('textbox', { name: 'Search in displayed results' });
  await filter.fill('xyzxyz');
  await expect(page.getByText('Data available up to')).toBeVisible();
  await filter.fill('krishnagar');
  const card = cardOf(page, samples.rejected);
  await card.scrollIntoViewIfNeeded();
  const place = await card.boundingBox();
  await card.getByRole('button', { name: 'More details' }).click();

  const record = page.getByRole('dialog', { name: String(samples.rejected) });
  await expect(record).toContainText('Sudhir Das');
  await expect(record).toContainText('DA Rejected');
  await expectAccessible(page);
  await record.getByRole('button', { name: 'Close' }).click();
  await expect(record).toBeHidden();

  await expect(search).toHaveValue('das');
  await expect(filter).toHaveValue('krishnagar');
  expect(await card.boundingBox()).toEqual(place);
});

test('“No data found” appears only for the text that was searched for', async ({ page }) => {
  await openSearch(page);
  const box = await searchEverywhere(page, 'Xyz');
  const nothing = page.getByText('No data found');
  await expect(nothing).toBeVisible();
  await box.fill('Das');
  await expect(nothing).toBeHidden();
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(cardOf(page, samples.updatable)).toBeVisible();

  await box.fill('Dast');
  await page.getByRole('textbox', { name: 'Search in displayed results' }).fill('xyzxyz');
  await expect(page.getByText('Not among the displayed results')).toBeVisible();
  await expect(nothing).toBeHidden();
});

test('a long list stays at the same member when the screen gets narrower', async ({ page }) => {
  await openSearch(page, 'Keyword Search');
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(page.getByRole('article').first()).toBeVisible();
  await page.mouse.move(200, 500);
  // In small steps, so that all rows above are drawn: the list keeps the heights they have now.
  for (let turn = 0; turn < 100; turn += 1) {
    await page.mouse.wheel(0, 600);
    await page.waitForTimeout(30);
  }
  const card = cardOf(page, await serialAtTop(page));
  const { y } = (await card.boundingBox())!;
  await page.setViewportSize({ width: 300, height: 844 });
  await page.waitForTimeout(1000);
  // Only the row above it, which is partly visible, may have grown by a line or two.
  expect(Math.abs((await card.boundingBox())!.y - y)).toBeLessThan(50);
});

test('a list keeps its rows when the next page fails to load, and offers another try', async ({
  page,
  service,
}) => {
  const found = service.store.members.filter(({ fullName }) => fullName.includes(' Das'));
  await openSearch(page);
  await page.route('**/Das/2/50', (route) => route.abort());
  await searchEverywhere(page, 'Das');
  await expect(cardOf(page, samples.updatable)).toBeVisible();

  const again = page.getByRole('button', { name: 'Try again' });
  await Promise.all([toast(page, 'Unable to reach the server').waitFor(), scrollTo(page, again)]);
  await expect(page.getByRole('main').getByText('Unable to reach the server')).toBeVisible();
  await expect(cardOf(page, found[49].memberKey)).toBeVisible();

  await page.unroute('**/Das/2/50');
  await again.click();
  await scrollTo(page, cardOf(page, found.at(-1)!.memberKey));
  await expect(again).toBeHidden();
});

test('members are found by any combination of criteria', async ({ page }) => {
  await openSearch(page, 'Keyword Search');
  await page.getByRole('textbox', { name: "Member's Last name" }).fill('das');
  await page.getByRole('textbox', { name: 'Ritwik’s name' }).fill('dil');
  await page.getByRole('button', { name: 'Dilip Chandra Bhattacharya' }).click();
  await page.getByRole('button', { name: 'State (Select a state)' }).click();
  await page.getByRole('button', { name: 'WEST BENGAL' }).click();
  await page.getByRole('button', { name: 'District (Select a district)' }).click();
  await page.getByRole('button', { name: 'NADIA' }).click();
  await page.getByRole('textbox', { name: 'Pincode' }).fill('PIN 741 101');
  await page.getByLabel('Initiation date').fill('1998-03-05');
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Search', exact: true }).click();

  const first = cardOf(page, samples.updatable);
  await expect(first).toBeInViewport({ ratio: 1 });
  await first.getByRole('button', { name: 'More details' }).click();
  await expect(page.getByRole('dialog', { name: String(samples.updatable) })).toBeVisible();
});

test('members are found by their own and their guardians’ names', async ({ page }) => {
  await openSearch(page, 'Name Search');
  const firstName = page.getByRole('textbox', { name: "Member's First name" });
  const search = page.getByRole('button', { name: 'Search', exact: true });
  await firstName.fill('kam');
  await page.getByRole('textbox', { name: "Member's Last name" }).fill('das');
  await page.getByRole('textbox', { name: 'Guardian’s first name' }).fill('hari');

  await firstName.fill('');
  await search.click();
  await expect(page.getByText('Member First Name Cannot be empty')).toBeVisible();

  await firstName.fill('kam');
  await search.click();
  await expect(page.getByText('Data available up to')).toBeVisible();
  await page.getByRole('radio', { name: 'Starts With Search' }).click();
  await firstName.press('Enter');
  await expect(cardOf(page, samples.linked)).toContainText('Kamala Das');
  await expect(page).toHaveTitle('KX');
  await expectAccessible(page);
});

async function openFamilyMember(page: Page, user?: string) {
  await openSearch(page, 'Are You Updated', user);
  await page.getByRole('textbox', { name: 'Family code' }).fill(samples.family);
  await page.getByRole('button', { name: 'Check' }).click();
  await expect(cardOf(page, 'Bimal')).toContainText('KXNF Added (by Sumitra Das)');
  await expectAccessible(page);
  await cardOf(page, samples.linked).getByRole('button', { name: 'More details' }).click();
  return page.getByRole('dialog', { name: String(samples.linked) });
}

test('a contact number shows once the user has agreed to the privacy notice', async ({ page }) => {
  const record = await openFamilyMember(page);
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await record.getByRole('button', { name: 'XXXXXX0000' }).click();
  const question = page.getByRole('dialog', { name: 'Alert message!' });
  await expect(question).toContainText('Privacy concerns');
  await expectAccessible(page);
  expect(asked).toEqual([]);

  const contact = '**/access-contact-number*';
  await page.route(contact, (route) => route.fulfill({ status: 500, body: '' }));
  await question.getByRole('button', { name: 'Yes, view contact' }).click();
  await expect(toast(page, 'Request failed')).toBeVisible();
  await expect(question).toBeHidden();

  await page.unroute(contact);
  await record.getByRole('button', { name: 'XXXXXX0000' }).click();
  await question.getByRole('button', { name: 'Yes, view contact' }).click();
  await expect(question).toContainText('5500110000');
  await expect(question.getByRole('button', { name: 'call now' })).toBeEnabled();
});

test('a masked contact number can’t be pressed without the right to see it', async ({ page }) => {
  const record = await openFamilyMember(page, 'fewest');
  await expect(record).toContainText('XXXXXX0000');
  await expect(record.getByRole('button', { name: 'XXXXXX0000' })).toBeHidden();
});
