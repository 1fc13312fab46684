import { expect, expectAccessible, openFromMenu, signIn, test, toast } from './kx';

test('a user signs in, finds his pages in the menu and signs out', async ({ page }) => {
  await signIn(page);
  await expectAccessible(page);
  await openFromMenu(page, 'Find Details', 'KX 2.0');
  await expect(page.getByRole('heading', { name: 'Find Details' })).toBeVisible();
  await page.getByRole('button', { name: 'Menu' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Logout' }).click();
  await expect(page.getByRole('textbox', { name: 'Email address*' })).toHaveValue('');
});
