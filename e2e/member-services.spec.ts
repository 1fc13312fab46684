import type { Page } from '@playwright/test';

import { taxPapers } from '../local-service/features/member-services';
import { samples } from '../local-service/registry';
import { findPerson } from '../local-service/shared/members';
import {
  cardOf,
  closeFilter,
  expect,
  expectAccessible,
  loseAnswer,
  openFilter,
  openFromMenu,
  press,
  routeNext,
  scrollTo,
  signIn,
  test,
  toast,
} from './kx';

/** Chooses from a field of a filter or a form. */
async function choose(page: Page, field: string, value: string) {
  await page.getByRole('button', { name: new RegExp(`^${field}`) }).click();
  await page.getByRole('dialog').last().getByRole('button', { name: value }).click();
}

/** Collects, from now on, the query of each request whose path ends with `part`. */
function listen(page: Page, part: string) {
  const asked: URLSearchParams[] = [];
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url());
    if (pathname.endsWith(part)) asked.push(searchParams);
  });
  return asked;
}

/** Whether the browser would ask before it closes the page. */
const asksToLeave = (page: Page) =>
  page.evaluate(() => !window.dispatchEvent(new Event('beforeunload', { cancelable: true })));

test('a member’s tax papers are filed once, and the form asks only for missing ones', async ({
  page,
  service,
}) => {
  await signIn(page);
  await openFromMenu(page, 'Oblation Devotion');
  const code = page.getByRole('textbox', { name: 'Family code' });
  await code.fill(samples.family);
  await press(page, 'Check');
  await expect(page.getByRole('article')).toHaveCount(4);
  await expect(
    cardOf(page, 'Gopal Das').getByRole('button', { name: 'Not required' }),
  ).toBeDisabled();
  await expectAccessible(page);
  expect(await asksToLeave(page)).toBe(false);

  const card = cardOf(page, 'Phanindra Das');
  await card.getByRole('button', { name: 'Action' }).click();
  const submit = page.getByRole('button', { name: 'Submit' });
  const pan = page.getByRole('textbox', { name: 'Enter PAN :' });
  await pan.fill('abcpd99');
  await pan.blur();
  await expect(page.getByText('Invalid ID number')).toBeVisible();
  await pan.fill('abcpd9999k');
  await expect(submit).toBeDisabled();
  await page.getByRole('radio', { name: 'Required', exact: true }).click();
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Upload ITR');
  const picture = { name: 'page.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('page') };
  await (await chooser).setFiles(picture);
  const scanned = page.getByRole('button', { name: 'Retake' });
  await expect(scanned).toBeVisible();
  await expectAccessible(page);
  // The user closes the sheet by mistake, and opens it again.
  await press(page, 'Close');
  expect(await asksToLeave(page)).toBe(true);
  await card.getByRole('button', { name: 'Action' }).click();
  await expect(scanned).toBeVisible();

  await routeNext(page, '**/update/phlData', (route) => route.abort());
  await submit.click();
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  // What didn't arrive is kept while another member's sheet is open.
  await press(page, 'Close');
  await cardOf(page, 'Bimal').getByRole('button', { name: 'Action' }).click();
  await expect(pan).toHaveValue('');
  // The user types the first member's PAN here by mistake.
  await pan.fill('abcpd9999k');
  await press(page, 'Close');
  await card.getByRole('button', { name: 'Action' }).click();
  await expect(pan).toHaveValue('ABCPD9999K');
  await expect(scanned).toBeVisible();
  await loseAnswer(page, '**/update/phlData');
  await submit.dblclick();
  await expect(toast(page, 'The documents have been submitted')).toBeVisible();
  expect(findPerson(service.store, '5000000001')?.panNo).toBe('ABCPD9999K');
  expect(taxPapers(service.store)).toMatchObject([
    { wants80G: true, incomeTaxReturn: { name: expect.stringMatching(/^itr_\d+\.jpg$/) } },
  ]);

  await card.getByRole('button', { name: 'Action' }).click();
  await expect(pan).toHaveCount(0);
  await expect(page.getByText('Is 80G required?')).toHaveCount(0);
  const another = page.waitForEvent('filechooser');
  await press(page, 'Upload Declaration');
  await (await another).setFiles(picture);
  await expect(scanned).toBeVisible();
  // A colleague files the declaration first.
  const [papers] = taxPapers(service.store);
  const declaration = { ...papers.incomeTaxReturn!, name: 'colleague.jpg' };
  papers.declaration = declaration;
  await submit.click();
  await expect(toast(page, 'Filed already, so not sent: Declaration')).toBeVisible();
  await expect(card.getByRole('button', { name: 'Not required' })).toBeDisabled();
  expect(papers.declaration).toBe(declaration);
  expect(await asksToLeave(page)).toBe(false);
  await cardOf(page, 'Bimal').getByRole('button', { name: 'Action' }).click();
  await expect(pan).toHaveValue('');
  await press(page, 'Close');

  await cardOf(page, 'Bimal').getByRole('button', { name: 'Search' }).click();
  await expect(page.getByRole('heading', { name: 'Master search' })).toBeVisible();
  await expect(page.getByRole('textbox').first()).toHaveValue('Bimal');
  await press(page, 'Back');
  await expect(code).toHaveValue(samples.family);
  await expect(page.getByRole('article')).toHaveCount(4);
});

test('a panja’s renewal status opens only if it could be loaded', async ({ page }) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Panja Status');
  const status = page.getByRole('dialog', { name: 'Renewal status' });
  await expect(page.getByRole('button', { name: 'Check status' })).toHaveCount(1);
  await routeNext(page, '**/renewal/info', (route) => route.fulfill({ status: 500 }));
  await press(page, 'Check status');
  await expect(toast(page, 'Request failed')).toBeVisible();
  await expect(status).toHaveCount(0);

  await press(page, 'Check status');
  await expect(status.getByRole('listitem')).toHaveCount(3);
  await expect(status.getByRole('listitem').last()).toContainText('No report came within 60 days');
  await expect(status.getByRole('img', { name: 'Rejected' })).toBeVisible();
  await expectAccessible(page);
});

test('a PIN code’s members are unaffected by a filter that isn’t applied', async ({ page }) => {
  await signIn(page);
  const asked = listen(page, '/phil/wishlistItems');
  await openFromMenu(page, 'KX 4.0');
  await press(page, '741101');
  await expect(cardOf(page, 'Kamala Das')).toContainText('ABCPD1234K');
  await expectAccessible(page);

  await openFilter(page);
  await choose(page, 'Wishlist', 'PIN 741101, Tapan Mondal');
  await press(page, 'Submit');
  await expect(page.getByRole('article').first()).toContainText('PIN 741101, Tapan Mondal');
  await expect(page.getByRole('article').filter({ hasNotText: 'Tapan Mondal' })).toHaveCount(0);

  // A state without a district is refused, so this choice never applies.
  await openFilter(page);
  await choose(page, 'State', 'ASSAM');
  await press(page, 'Submit');
  await expect(toast(page, 'please specify district')).toBeVisible();
  await closeFilter(page);
  await press(page, 'NADIA');
  await press(page, '741102');
  await expect(page.getByText('No data found in “PIN 741101, Tapan Mondal”')).toBeVisible();
  expect(asked.at(-1)!.get('uiState')).toBe('WEST BENGAL');
  expect(asked.at(-1)!.get('pincode')).toBe('741102');

  await press(page, 'NADIA');
  await scrollTo(page, page.getByRole('button', { name: 'Unknown' }));
});

test('a user with several states first chooses one of them', async ({ page }) => {
  await signIn(page, 'several');
  await openFromMenu(page, 'KX 4.0');
  await expect(page.getByText('Open the filter and press “Submit”')).toBeVisible();
  await openFilter(page);
  const places = '**/pincodes/ODISHA/CUTTACK';
  await page.route(places, (route) => route.abort());
  await choose(page, 'State', 'ODISHA');
  await expect(page.getByRole('button', { name: /^District/ })).toContainText('CUTTACK');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await page.unroute(places);
  await press(page, 'Submit');
  await expect(page.getByRole('button', { name: '753001' })).toBeVisible();
});

test('a family’s phone number is loaded only after the user has agreed', async ({ page }) => {
  await signIn(page);
  const numbers = listen(page, '/members/contact');
  await openFromMenu(page, 'I.F.I.P');
  await openFilter(page);
  await choose(page, 'State', 'WEST BENGAL');
  await press(page, 'Submit');
  await press(page, 'Next ›');
  await expect(page.getByRole('button', { name: 'Page 2' })).toHaveAttribute(
    'aria-current',
    'page',
  );
  await expectAccessible(page);
  // The user chooses another state, but doesn't submit it.
  await openFilter(page);
  await choose(page, 'State', 'ASSAM');
  await closeFilter(page);

  await page
    .getByRole('button', { name: /^XXXXXX/ })
    .first()
    .click();
  await expect(page.getByRole('dialog', { name: 'Alert message!' })).toBeVisible();
  expect(numbers).toHaveLength(0);
  await press(page, 'Yes, view contact');
  await expect(page.getByText(/^55\d{8}$/)).toBeVisible();
  expect(numbers[0].get('uiDistrict')).toBe('NADIA');
});
