/** "WEST BENGAL" becomes "West Bengal". */
export const allCapsToTitleCase = (text?: string | number | null) =>
  String(text ?? '')
    .toLowerCase()
    .split(/\s+/)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');

/** A person's names with blanks between them; a missing one leaves no gap. */
export const joinNames = (...names: (string | null | undefined)[]) =>
  names.filter(Boolean).join(' ');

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

/** The record under the names of `keyMap`, where it has one, with every value as text. */
export const normalizeWithKeyMap = (record: object, keyMap: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(record).map(([name, value]) => [keyMap[name] ?? name, String(value ?? '')]),
  );
