import type { AddressAttribute } from '../src/session/records';

type Districts = Record<string, { pin: number; offices: string[] }>;

/** States, their districts, and each district's first PIN code; the next ones follow it. */
export const places: Record<string, Districts> = {
  'WEST BENGAL': {
    KOLKATA: { pin: 700001, offices: ['KOLKATA GPO', 'BOWBAZAR', 'BURRABAZAR'] },
    NADIA: { pin: 741101, offices: ['KRISHNAGAR', 'GHURNI'] },
    HOOGHLY: { pin: 712101, offices: ['CHINSURAH'] },
    'NORTH 24 PARGANAS': { pin: 743201, offices: ['BARASAT', 'HABRA', 'ASHOKNAGAR'] },
  },
  ASSAM: {
    KAMRUP: { pin: 781001, offices: ['GUWAHATI GPO', 'FANCY BAZAR'] },
    CACHAR: { pin: 788001, offices: ['SILCHAR'] },
    JORHAT: { pin: 785001, offices: ['JORHAT'] },
  },
  ODISHA: {
    CUTTACK: { pin: 753001, offices: ['CUTTACK GPO', 'BUXI BAZAR'] },
    PURI: { pin: 752001, offices: ['PURI'] },
    BALASORE: { pin: 756001, offices: ['BALASORE'] },
  },
  BIHAR: {
    PATNA: { pin: 800001, offices: ['PATNA GPO', 'BANKIPUR'] },
    GAYA: { pin: 823001, offices: ['GAYA'] },
  },
  JHARKHAND: {
    DEOGHAR: { pin: 814112, offices: ['DEOGHAR', 'BELABAGAN'] },
    RANCHI: { pin: 834001, offices: ['RANCHI GPO'] },
  },
  TRIPURA: {
    'WEST TRIPURA': { pin: 799001, offices: ['AGARTALA'] },
    DHALAI: { pin: 799278, offices: ['AMBASSA'] },
  },
  MAHARASHTRA: {
    MUMBAI: { pin: 400001, offices: ['MUMBAI GPO', 'FORT'] },
    PUNE: { pin: 411001, offices: ['PUNE GPO'] },
  },
  DELHI: { 'NEW DELHI': { pin: 110001, offices: ['NEW DELHI GPO', 'SANSAD MARG'] } },
};

/** A PIN code that lies in two states, and one whose district the user must choose. */
const sharedPins: Record<string, [state: string, district: string][]> = {
  '744444': [
    ['WEST BENGAL', 'NADIA'],
    ['ASSAM', 'CACHAR'],
  ],
  '755555': [
    ['ODISHA', 'CUTTACK'],
    ['ODISHA', 'PURI'],
  ],
};

const PINS_PER_DISTRICT = 8;

export const pinsOf = (state: string, district: string): string[] => {
  const first = places[state]?.[district]?.pin;
  return first
    ? Array.from({ length: PINS_PER_DISTRICT }, (_, index) => String(first + index))
    : [];
};

export const allDistricts = Object.entries(places).flatMap(([state, districts]) =>
  Object.keys(districts).map((district) => ({ state, district })),
);

type Lookup = Record<string, Record<string, { po: string[] }>>;

const lookupOf = (found: [state: string, district: string][]): Lookup => {
  const lookup: Lookup = {};
  for (const [state, district] of found) {
    lookup[state] = { ...lookup[state], [district]: { po: places[state][district].offices } };
  }
  return lookup;
};

/** Where a PIN code lies: state, district, post offices. */
export function lookUpPin(pin: string): Lookup | null {
  const found =
    sharedPins[pin] ??
    allDistricts
      .filter(({ state, district }) => pinsOf(state, district).includes(pin))
      .map(({ state, district }): [string, string] => [state, district]);
  return found.length ? lookupOf(found) : null;
}

const india: AddressAttribute = {
  country: 'INDIA',
  pinLength: '6',
  pinAttributeName: 'PINCODE',
  stateAttributeName: 'STATE',
  districtAttributeName: 'DISTRICT',
  postAttributeName: 'POST OFFICE',
  localAdmName: null,
  isPinRequired: 'Y',
  isStateRequired: 'Y',
  isDistrictRequired: 'Y',
  isPoRequired: 'Y',
  isLocalAdmNameRequired: null,
  contactNumberLength: '10',
  isdCode: '+91',
};

export const addressRules: AddressAttribute[] = [
  india,
  {
    ...india,
    country: 'NEPAL',
    pinLength: '5',
    pinAttributeName: 'POSTAL CODE',
    stateAttributeName: 'PROVINCE',
    isdCode: '+977',
  },
  {
    ...india,
    country: 'UNITED ARAB EMIRATES',
    pinLength: null,
    pinAttributeName: null,
    stateAttributeName: 'EMIRATE',
    districtAttributeName: 'AREA',
    isPinRequired: 'N',
    isPoRequired: 'N',
    contactNumberLength: '9',
    isdCode: '+971',
  },
];

export const foreignPlaces: Record<string, Record<string, string[]>> = {
  NEPAL: { BAGMATI: ['KATHMANDU', 'LALITPUR'], KOSHI: ['MORANG'] },
  'UNITED ARAB EMIRATES': { DUBAI: ['DEIRA', 'BUR DUBAI'], SHARJAH: ['SHARJAH'] },
};

export const foreignPostCodes: Record<string, Lookup> = {
  '44600': { BAGMATI: { KATHMANDU: { po: ['KATHMANDU GPO'] } } },
  '56613': { KOSHI: { MORANG: { po: ['BIRATNAGAR'] } } },
};
