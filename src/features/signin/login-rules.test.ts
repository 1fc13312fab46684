import { validateGmail, validatePassword } from './login-rules';

const WEAK =
  'Password must have 8+ chars, 1 uppercase, 1 lowercase, 1 number, and 1 special character';

test.each([
  [validateGmail, '  ', 'Email is required'],
  [validateGmail, 'asha@kx', 'Enter a valid Gmail address'],
  [validateGmail, 'asha sen@kx.example', 'Enter a valid Gmail address'],
  [validateGmail, ' asha@post.kx.example ', null],
  [validatePassword, '  ', 'Password is required'],
  [validatePassword, 'sample@123', WEAK],
  [validatePassword, 'Sample 123', null],
  [validatePassword, `Sample@1${'x'.repeat(56)}`, null],
  [validatePassword, `Sample@1${'x'.repeat(57)}`, WEAK],
])('%p of "%s" says %p', (validate, text, message) => {
  expect(validate(text)).toBe(message);
});
