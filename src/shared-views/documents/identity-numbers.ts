import { useState } from 'react';

export const PAN = { length: 10, pattern: /^[A-Z]{5}[0-9]{4}[A-Z]$/ };
export const AADHAAR = { length: 12, pattern: /^(?!0+$)[0-9]{12}$/ };

const patterns = {
  PAN: PAN.pattern,
  AADHAAR: AADHAAR.pattern,
  VOTER: /^[A-Z]{3}[0-9]{7}$/,
  PASSPORT: /^[A-Z][0-9]{7}$/,
};

type IdentityNumber = keyof typeof patterns | 'UNKNOWN';

const unknown = { idError: null, idType: 'UNKNOWN' } as const;

/** Tells which kind of government identity number was typed. */
export function useUniversalIdValidation() {
  const [state, setState] = useState<{ idError: string | null; idType: IdentityNumber }>(unknown);

  function validate(text = ''): boolean {
    const number = text.replace(/\s/g, '').toUpperCase();
    const kinds = Object.keys(patterns) as (keyof typeof patterns)[];
    const idType = kinds.find((kind) => patterns[kind].test(number));
    const wrong = { ...unknown, idError: number ? 'Invalid ID number' : null };
    setState(idType ? { idType, idError: null } : wrong);
    return Boolean(idType);
  }

  return { ...state, validate, clearError: () => setState(unknown) };
}
