const ascending = ['0123456789', 'abcdefghijklmnopqrstuvwxyz', 'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
const threes = ascending
  .flatMap((run) => [...run].slice(2).map((_, start) => run.slice(start, start + 3)))
  .flatMap((three) => [three, [...three].reverse().join('')]);

/** Whether the text has a run of three letters or digits, such as "abc" or "321". */
export const hasSequentialPattern = (text?: string | null): boolean =>
  threes.some((three) => text?.includes(three));

const SPECIAL = '@#$%^&*()_+-=[]{}:.,?~|<>';

type Owner = { firstName?: string; lastName?: string; gmail?: string };

/** Which rules a new password meets. They are stricter than what sign-in accepts. */
export function usePasswordRules({
  password,
  firstName,
  lastName,
  gmail,
}: Owner & { password: string }) {
  const lower = password.toLowerCase();
  const holds = (name?: string) => Boolean(name) && lower.includes(name!.toLowerCase());
  const rules = {
    hasNumber: /[0-9]/.test(password),
    hasUpper: /[A-Z]/.test(password),
    hasLower: /[a-z]/.test(password),
    hasSpecial: [...password].some((character) => SPECIAL.includes(character)),
    minLength: password.length >= 8,
    noSequence: !hasSequentialPattern(password),
    noName: password !== '' && !holds(firstName) && !holds(lastName),
    noKelvora: !lower.includes('kelvora'),
    noGmail: lower !== (gmail ?? '').toLowerCase(),
  };
  return { ...rules, allPassed: Object.values(rules).every(Boolean) };
}

type Rule = keyof ReturnType<typeof usePasswordRules>;

/** The rules as the user reads them. */
export const checklist: { title: string; rules: [rule: Rule, label: string][] }[] = [
  {
    // The invisible word joiner in front is part of the title.
    title: '\u2060Must contain at least:',
    rules: [
      ['hasUpper', 'Contains uppercase letter (A–Z)'],
      ['hasLower', 'Contains lowercase letter (a–z)'],
      ['hasNumber', 'Contains a number (0-9)'],
      ['hasSpecial', `Contains special character (${SPECIAL})`],
    ],
  },
  { title: 'Password length:', rules: [['minLength', 'At least 8-15 characters']] },
  {
    title: 'Must not contain:',
    rules: [
      ['noSequence', 'No sequential letters or numbers'],
      ['noName', 'Does not contain first/last name'],
      ['noKelvora', 'Does not contain the word "Kelvora"'],
      ['noGmail', 'Does not contain gmail'],
    ],
  },
];
