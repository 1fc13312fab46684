import { useState } from 'react';

import { isEmail } from './input';

/** The message for an e-mail address that can't be one, of whatever domain. */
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

const identityNumbers = {
  PAN: /^[A-Z]{5}[0-9]{4}[A-Z]$/i,
  AADHAAR: /^(?!0+$)[0-9]{12}$/,
  VOTER: /^[A-Z]{3}[0-9]{7}$/i,
  PASSPORT: /^[A-Z][0-9]{7}$/i,
};

type IdentityKind = keyof typeof identityNumbers | 'UNKNOWN';

const unknown = { idError: null, idType: 'UNKNOWN' } as const;

/** Tells which kind of government identity number was typed. */
export function useUniversalIdValidation() {
  const [state, setState] = useState<{ idError: string | null; idType: IdentityKind }>(unknown);

  function validate(text = ''): boolean {
    const number = text.replace(/\s/g, '');
    const kinds = Object.keys(identityNumbers) as (keyof typeof identityNumbers)[];
    const idType = kinds.find((kind) => identityNumbers[kind].test(number));
    const wrong = { ...unknown, idError: number ? 'Invalid ID number' : null };
    setState(idType ? { idType, idError: null } : wrong);
    return Boolean(idType);
  }

  return { ...state, validate, clearError: () => setState(unknown) };
}
