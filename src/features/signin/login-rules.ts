import { isEmail } from '@/common/input';

/** The message for an invalid e-mail address. Every domain is valid, not only Gmail's. */
export function validateGmail(text: string): string | null {
  const trimmed = text.trim();
  if (!trimmed) return 'Email is required';
  return isEmail(trimmed) ? null : 'Enter a valid Gmail address';
}

const PASSWORD = /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*[^A-Za-z0-9]).{8,64}$/;

/** The message for a text that can't be the password of an account. */
export function validatePassword(text: string): string | null {
  if (!text.trim()) return 'Password is required';
  return PASSWORD.test(text)
    ? null
    : 'Password must have 8+ chars, 1 uppercase, 1 lowercase, 1 number, and 1 special character';
}
