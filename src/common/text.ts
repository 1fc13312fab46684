/** "WEST BENGAL" becomes "West Bengal". */
export const allCapsToTitleCase = (text?: string | null) =>
  (text ?? '')
    .toLowerCase()
    .split(/\s+/)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');

const STATE_CODES: Record<string, string> = {
  'ANDHRA PRADESH': 'AP',
  'ARUNACHAL PRADESH': 'AR',
  ASSAM: 'AS',
  BIHAR: 'BR',
  CHHATTISGARH: 'CG',
  GOA: 'GA',
  GUJARAT: 'GJ',
  HARYANA: 'HR',
  'HIMACHAL PRADESH': 'HP',
  'JAMMU AND KASHMIR': 'JK',
  JHARKHAND: 'JH',
  KARNATAKA: 'KA',
  KERALA: 'KL',
  'MADHYA PRADESH': 'MP',
  MAHARASHTRA: 'MH',
  MANIPUR: 'MN',
  MEGHALAYA: 'ML',
  MIZORAM: 'MZ',
  NAGALAND: 'NL',
  ODISHA: 'OD',
  PUNJAB: 'PB',
  RAJASTHAN: 'RJ',
  SIKKIM: 'SK',
  'TAMIL NADU': 'TN',
  TRIPURA: 'TR',
  UTTARAKHAND: 'UK',
  'UTTAR PRADESH': 'UP',
  'WEST BENGAL': 'WB',
  'ANDAMAN AND NICOBAR ISLANDS': 'AN',
  CHANDIGARH: 'CH',
  'DADRA AND NAGAR HAVELI': 'DH',
  'DAMAN AND DIU': 'DD',
  DELHI: 'DL',
  LAKSHADWEEP: 'LD',
  PONDICHERRY: 'PY',
  TELANGANA: 'TG',
};

/** The code of a state named in capitals; any other name comes back as it is. */
export const getStateCode = <Name extends string | null | undefined>(name: Name) =>
  STATE_CODES[name ?? ''] ?? name;

/** One entry of a picker sheet. */
export interface NormalizedItem {
  id: string;
  title: string;
  subtitle?: string;
}

/** Makes an entry of a name, a number or a record of any shape. */
export function normalizeItem(item: unknown, index: number, prefix = 'list'): NormalizedItem {
  const record = asRecord(item);
  const { id, key, name, title, ...details } = record;
  const values = Object.values(record);
  return {
    id: `${prefix}-${id ?? key ?? index}`,
    title: String(name ?? title ?? values[0] ?? `Item ${index + 1}`),
    subtitle: values.length > 1 ? describe(details) : undefined,
  };
}

function asRecord(item: unknown): Record<string, unknown> {
  if (typeof item === 'string' || typeof item === 'number') return { title: item };
  return typeof item === 'object' ? { ...item } : {};
}

const describe = (details: object) =>
  Object.entries(details)
    .map(([name, value]) => `${name}: ${value}`)
    .join(', ');

/** The record under the names of `keyMap`, where it has one, with every value as text. */
export const normalizeWithKeyMap = (record: object, keyMap: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(record).map(([name, value]) => [keyMap[name] ?? name, String(value ?? '')]),
  );
