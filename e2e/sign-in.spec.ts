import type { Page } from '@playwright/test';

import type { Service } from '../local-service/service';
import { accountSteps } from '../local-service/shared/codes';
import { SAMPLE_PASSWORD } from '../local-service/users';
import { expect, expectAccessible, field, goBack, press, test, toast, userOf } from './kx';

const NEW_PASSWORD = 'Monsoon@72';

/** The code that the service has last sent to a phone or an address. */
const codeFor = ({ store }: Service, to: string) =>
  accountSteps(store)
    .filter((step) => step.to === to)
    .at(-1)?.code ?? '';

async function logIn(page: Page, user: string, password = SAMPLE_PASSWORD) {
  await field(page, 'Email address*').fill(`${user}@kx.example`);
  await field(page, 'Password*').fill(password);
  await press(page, 'Login');
}

const expectSignedIn = (page: Page) =>
  expect(page.getByRole('heading', { name: 'Statistics' })).toBeVisible();

/** Asks for another code after three minutes, which pass at once, as in the background. */
async function resend(page: Page) {
  await expect(page.getByRole('button', { name: /^Resend after 1[78]\ds$/ })).toBeDisabled();
  await page.clock.fastForward('03:00');
  await press(page, 'Resend code');
}

async function chooseNewPassword(page: Page) {
  await field(page, 'New password*').fill('monsoon');
  await expect(page.getByLabel('Contains uppercase letter (A–Z): not met')).toBeVisible();
  await expectAccessible(page);
  // The blank at the end isn't part of the password.
  await field(page, 'New password*').fill(`${NEW_PASSWORD} `);
  await field(page, 'Re-enter password*').fill(SAMPLE_PASSWORD);
  await expect(page.getByRole('button', { name: 'Confirm password' })).toBeDisabled();
  await field(page, 'Re-enter password*').fill(NEW_PASSWORD);
  await press(page, 'Confirm password');
  await page.getByRole('dialog').getByRole('button', { name: 'Login' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
}

test.beforeEach(async ({ page }) => {
  await page.clock.install();
  await page.goto('/');
});

test('a forgotten password can be reset with a code sent by e-mail', async ({ page, service }) => {
  const address = 'forgetful@kx.example';
  await press(page, 'Forgot password?');
  await field(page, 'Registered email address*').fill(address);
  await press(page, 'Reset password');
  await field(page, 'Email OTP').fill('000000');
  await press(page, 'Verify Identity');
  await expect(toast(page, 'Invalid OTP')).toBeVisible();
  await resend(page);
  await expect(toast(page, 'Attempts Left: 3')).toBeVisible();
  await field(page, 'Email OTP').fill(codeFor(service, address));
  await press(page, 'Verify Identity');
  await chooseNewPassword(page);
  await logIn(page, 'forgetful', NEW_PASSWORD);
  await expectSignedIn(page);
});

test('a user who has to change his password does so at sign-in', async ({ page, service }) => {
  const phone = userOf(service.store, 'renew').profile.contact_number;
  await logIn(page, 'renew');
  await expect(field(page, 'Phone OTP')).toBeVisible();
  await resend(page);
  await expect(toast(page, 'Attempts Left: 3')).toBeVisible();
  await field(page, 'Phone OTP').fill(codeFor(service, phone));
  await press(page, 'Verify Identity');
  await chooseNewPassword(page);
  await logIn(page, 'renew', NEW_PASSWORD);
  await expectSignedIn(page);
});

test('a user confirms his family with a code sent to his phone', async ({ page, service }) => {
  const phone = userOf(service.store, 'family').profile.contact_number;
  await logIn(page, 'family');
  await expect(page.getByRole('button', { name: 'Enter 12 digit FC' })).toBeDisabled();
  await field(page, 'Family Code*').fill('500000000000');
  await press(page, 'Continue');
  await page.getByRole('radio', { name: 'Kamala Das' }).click();
  await press(page, 'Proceed');
  await expect(page.getByText(`phone ending with ${phone.slice(-5)}`)).toBeVisible();
  await field(page, 'Authentication code*').fill('000000');
  await press(page, 'Verify Code');
  await expect(toast(page, 'Invalid OTP')).toBeVisible();
  await resend(page);
  await expect(toast(page, 'Attempts: 3')).toBeVisible();
  await field(page, 'Authentication code*').fill(codeFor(service, phone));
  await press(page, 'Verify Code');

  // Closed with the back key, the panel leaves the user where they are.
  await expect(page.getByText('Family Code verified successfully!')).toBeVisible();
  await goBack(page);
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(field(page, 'Authentication code*')).toBeVisible();
  await goBack(page);
  await expect(field(page, 'Family Code*')).toBeVisible();
  await goBack(page);
  await press(page, 'Login');
  await expectSignedIn(page);
});

test('a person with several roles chooses the primary account', async ({ page, service }) => {
  await logIn(page, 'roles');
  await expect(field(page, 'Primary account')).toHaveValue('roles@kx.example');
  await page.getByRole('radio', { name: /Mandir Worker/ }).click();
  await expect(field(page, 'Primary account')).toHaveValue('mandir.roles@kx.example');
  await expectAccessible(page);
  await press(page, 'Verify email');
  await press(page, 'Verify Code');
  await expect(toast(page, 'Invalid OTP')).toBeVisible();
  await resend(page);
  await expect(toast(page, 'Attempts: 3')).toBeVisible();
  await field(page, 'Authentication code*').fill(codeFor(service, 'mandir.roles@kx.example'));
  await press(page, 'Verify Code');
  await press(page, 'Login Now');
  await press(page, 'Login');
  await expectSignedIn(page);
  await press(page, 'Menu');
  const profile = page.getByRole('button', { name: 'Profile Sarada Chakraborty' });
  await expect(profile).toContainText('Mandir Worker');
  await page.goto('/');
  await logIn(page, 'mandir.roles');
  await expectSignedIn(page);
});

test('a new worker registers with one code sent to his phone and one sent by e-mail', async ({
  page,
  service,
}) => {
  const [phone, address] = ['9812345678', 'rina@kx.example'];
  await press(page, 'Register now');
  await field(page, 'First Name*').fill('Rina2');
  await expect(field(page, 'First Name*')).toHaveValue('Rina');
  await field(page, 'Email ID*').fill(`${address} `);
  await field(page, 'Password*').fill(NEW_PASSWORD);
  await field(page, 'Confirm Password*').fill(SAMPLE_PASSWORD);
  await field(page, 'Address*').fill('12, Station Road');
  await field(page, 'PIN Code*').fill('755555');
  await expect(field(page, 'State*')).toHaveValue('ODISHA');
  await press(page, 'District (Select district)');
  await press(page, 'PURI');
  await press(page, 'Sign up');
  // The message stands at the field, which comes into view, and in the toast.
  await expect(toast(page, 'Mobile number should be 10 digits')).toHaveCount(2);
  await expect(field(page, 'Contact Number*')).toBeInViewport();
  // Phones copy numbers in this form.
  await field(page, 'Contact Number*').focus();
  await page.keyboard.insertText('+91 98123 45678');
  await expect(field(page, 'Contact Number*')).toHaveValue(phone);
  await expectAccessible(page);
  await press(page, 'Sign up');
  await expect(toast(page, 'Enter your first name, your last name')).toBeVisible();
  await field(page, 'Last Name*').fill('Sen');
  await press(page, 'Sign up');
  await expect(toast(page, 'The passwords differ')).toBeVisible();
  await field(page, 'Confirm Password*').fill(NEW_PASSWORD);
  await press(page, 'Sign up');

  await field(page, 'Phone OTP*').fill('000000');
  await field(page, 'Email OTP*').fill(codeFor(service, address));
  await press(page, 'Sign up');
  await expect(toast(page, 'Invalid OTP')).toBeVisible();
  await page.clock.fastForward('03:00');
  await page.getByRole('button', { name: 'Resend code' }).first().click();
  await expect(toast(page, 'Attempts Left: 3')).toBeVisible();
  await field(page, 'Phone OTP*').fill(codeFor(service, phone));
  await press(page, 'Sign up');
  await expect(page.getByText('Please contact admin to approve')).toBeVisible();
  await press(page, 'Login Now');
  await logIn(page, 'rina', NEW_PASSWORD);
  await expect(toast(page, 'Your account is waiting for approval')).toBeVisible();
  expect(service.store.users.at(-1)?.profile).toMatchObject({
    first_name: 'Rina',
    address: '12, Station Road',
    pincode: '755555',
    state_name: 'ODISHA',
    district_name: 'PURI',
  });
});
