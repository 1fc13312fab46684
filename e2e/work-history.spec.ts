import type { Page } from '@playwright/test';

import { samples } from '../local-service/registry';
import { corrections, outcomeOf, reviewCorrection } from '../local-service/shared/corrections';
import { findMember } from '../local-service/shared/members';
import { changeRoles } from '../local-service/users';
import {
  cardOf,
  expect,
  expectAccessible,
  field,
  openFilter,
  openFromMenu,
  press,
  scrollTo,
  scrollToTop,
  signIn,
  test,
  userOf,
} from './kx';

const newest = (page: Page) => page.getByRole('article').first();

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

const photo = { name: 'page.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('a page') };

/** Files the open form for a deceased member, for whom it requires nothing else. */
async function file(page: Page, comments: string) {
  await press(page, 'Next');
  await page.getByRole('button', { name: 'Dikshyarthi Status' }).click();
  await press(page, 'Inactive');
  await press(page, 'Next');
  await press(page, 'Next');
  await page.getByRole('textbox', { name: 'Comments*' }).fill(comments);
  await press(page, 'Submit');
}

async function fileAndTrack(page: Page, comments: string) {
  await file(page, comments);
  await press(page, 'Track now');
  await expect(tab(page, 'Member Updates')).toHaveAttribute('aria-selected', 'true');
  await expect(newest(page)).toContainText(String(samples.updatable));
}

test('a worker follows a correction, learns why it was rejected, and files it again', async ({
  page,
  service: { store },
}) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Update');
  await page.getByPlaceholder('Enter serial number').fill(String(samples.updatable));
  await press(page, 'Search');
  await press(page, 'Update');
  await fileAndTrack(page, 'DIED IN MAY');
  await expect(newest(page)).not.toContainText('Rejected');

  const reviewer = userOf(store, 'district');
  const member = findMember(store, samples.updatable);
  reviewCorrection(store, reviewer, member, 'DA Rejected', 'He was seen in June');
  await openFilter(page);
  await expectAccessible(page);
  await press(page, 'Filter by Status ALL');
  await press(page, 'REJECTED');
  await press(page, 'Apply Filters');
  await expect(newest(page)).toContainText('He was seen in June');
  await newest(page).getByRole('button', { name: 'More Details' }).click();
  await expect(page.getByRole('dialog')).toContainText('DIED IN MAY');
  await expectAccessible(page);

  await press(page, 'Re-Submit');
  await fileAndTrack(page, 'DIED IN JULY');
  await expect(newest(page)).not.toContainText('Rejected');
  await newest(page).getByRole('button', { name: 'More Details' }).click();
  await expect(page.getByRole('dialog')).toContainText('DIED IN JULY');
  await expect(page.getByRole('button', { name: 'Re-Submit' })).toBeHidden();
});

test('a correction filed again counts and shows at once, but doesn’t scroll the list to its top', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  const own = corrections(store).filter(({ by }) => by === worker.id);
  const { memberKey } = own.filter((one) => outcomeOf(one) === 'DA Rejected').at(-1)!;

  await signIn(page, 'worker');
  await tab(page, 'My Stats').click();
  await page.getByRole('button', { name: `Total updated ${own.length}` }).click();
  const rejected = cardOf(page, memberKey).filter({ hasText: 'Rejected' });
  await scrollTo(page, rejected, 300);
  await rejected.getByRole('button', { name: 'More Details' }).click();
  await press(page, 'Re-Submit');
  await file(page, 'HE DIED IN JULY');
  const renewed = page.waitForResponse(/history\/me/);
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await renewed;
  // In browsers a list only returns to its scroll position a moment after it shows again.
  await page.waitForTimeout(300);
  await expect(rejected).toBeInViewport();
  await scrollToTop(page);
  const filedAgain = cardOf(page, memberKey).filter({ hasNotText: 'Rejected' });
  await expect(filedAgain).toBeInViewport();
  await press(page, 'Back');
  await expect(page.getByRole('button', { name: `Total updated ${own.length + 1}` })).toBeVisible();
});

test('a figure leads to its entries, a pending one to its draft, and back to the same place', async ({
  page,
}) => {
  await signIn(page, 'worker');
  await tab(page, 'My Stats').click();
  await page.getByRole('button', { name: 'KX Added Offline 2' }).click();
  await expect(page.getByRole('article')).toHaveCount(2);
  await expectAccessible(page);
  await press(page, 'Upload Image');
  await expect(page.getByRole('heading', { name: 'My drafts' })).toBeVisible();
  await expect(page.getByRole('article')).toHaveCount(1);
  await page.getByRole('button', { name: /^Draft/ }).click();
  for (const side of ['Front', 'Back']) {
    const chooser = page.waitForEvent('filechooser');
    await press(page, `Upload KX ${side} Page`);
    // The sheet of the other side may still be closing.
    const source = page.getByRole('dialog', { name: `KX ${side} Page` });
    await source.getByRole('button', { name: 'Gallery' }).click();
    await (await chooser).setFiles(photo);
    await expect(page.getByRole('button', { name: `View KX ${side} Page` })).toBeVisible();
  }
  await press(page, 'Upload image');
  await press(page, 'Done');
  await press(page, 'Back');
  await press(page, 'Back');
  await expect(cardOf(page, 'Pending')).toHaveCount(0);
  await expect(page.getByRole('radio', { name: 'Offline 2' })).toBeChecked();
  await page.getByRole('radio', { name: 'Total 4' }).click();
  await expect(page.getByRole('article')).toHaveCount(4);
  await press(page, 'Back');
  await expect(page.getByText('KX Added Offline')).toBeVisible();
});

test('a worker without the right to paper forms can finish his drafts, but begin none', async ({
  page,
  service: { store },
}) => {
  const worker = userOf(store, 'worker');
  const without = [{ page: 'Oblate Register', action: 'can_add_oblate_offline' }];
  changeRoles(
    worker,
    worker.roles.map((role) => ({ ...role, without })),
  );
  await signIn(page, 'worker');
  await openFromMenu(page, 'Work History');
  await tab(page, 'My Oblates').click();
  await page.getByRole('button', { name: 'Upload Image' }).first().click();
  await expect(page.getByRole('button', { name: /^Draft/ })).toBeVisible();
  await expect(page.getByRole('button', { name: '+ New entry' })).toBeHidden();
});

test('a reviewer finds his decisions by their outcome', async ({ page }) => {
  await signIn(page, 'district');
  await openFromMenu(page, 'Work History');
  await tab(page, 'District Review History').click();
  await openFilter(page);
  await press(page, 'Filter by Status All');
  await press(page, 'DA Rejected');
  await press(page, 'Apply filters');
  await expect(page.getByText('DA Approved')).toBeHidden();
  await expect(newest(page)).toContainText('Rejected reason');
});

test('a list that is empty says so, and one that failed comes with another try', async ({
  page,
}) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Work History');
  await tab(page, 'Merged FCs').click();
  await expect(page.getByText('No data found')).toBeVisible();

  await page.route('**/reports/sp/*', (route) => route.abort());
  await tab(page, 'SP Entries').click();
  await expect(page.getByRole('main').getByText('Unable to reach the server')).toBeVisible();
  await expect(page.getByText('No data found')).toBeHidden();
  await page.unroute('**/reports/sp/*');
  await press(page, 'Try again');
  await expect(page.getByRole('article')).toHaveCount(2);
  await expect(page.getByRole('radio', { name: 'Total 2' })).toBeVisible();
});

test('a cleared country in the SP entries filter returns to India; a cleared PIN code keeps its district', async ({
  page,
}) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Work History');
  await tab(page, 'SP Entries').click();
  await openFilter(page);
  await press(page, 'Select Country INDIA');
  await press(page, 'NEPAL');
  await press(page, 'Clear Select Country');
  await field(page, 'PINCODE*').fill('741101');
  await expect(page.getByRole('button', { name: 'Select district NADIA' })).toBeVisible();
  await press(page, 'Clear PINCODE*');
  const asked = page.waitForRequest(/reports\/sp\/list/);
  await press(page, 'Apply filters');
  const { searchParams } = new URL((await asked).url());
  expect(Object.fromEntries(searchParams)).toMatchObject({
    country: 'INDIA',
    pincode: '',
    district: 'NADIA',
  });
});
