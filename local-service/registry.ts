import { allDistricts, foreignPlaces, pinsOf, places } from './places';

type AddressOf<Block extends string> = Record<
  `${Block}${'AddressLine1' | 'AddressLine2' | 'Pin' | 'PO' | 'District' | 'State'}`,
  string | null
>;

/** One member's record. Days are kept as "2024-03-05". */
export type Member = AddressOf<'permanent'> &
  AddressOf<'present'> & {
    /** The serial number. */
    memberKey: number;
    fullName: string;
    guardianName: string | null;
    ritwikName: string | null;
    ritwikCode: string | null;
    memberShipDate: string | null;
    /** The old address; corrections fill the permanent and the present one. */
    addressPermanent: string | null;
    recommendedPinCode: string | null;
    recommendedDistrict: string | null;
    recommendedState: string | null;

    contactNumber: string | null;
    email: string | null;
    /** 1 not updated, 2 active, 3 inactive. */
    memStatus: number | null;
    /** 7: deceased. */
    inactiveReason: number | null;
    memberFamilyCode: string | null;
    /** The family member in the phil records who is this member. */
    memCode: string | null;
    memName: string | null;
    memSurname: string | null;
    suggestedMemberName: string | null;
    suggestedGuardianName: string | null;
    suggestedRitwikName: string | null;
    suggestedRitwikCode: string | null;
    involvedWorkers: unknown[] | null;
    comments: string | null;

    /** Index in `recordStatuses`. */
    recordStatus: number;
    /** The user who filed the last correction. */
    updatedBy: number | null;
    /** 1 together with `migrated` 2: in approval. */
    migrationReviewed: number;
    migrated: number;
    /** The record that this one was merged into. */
    primaryMemKey: number | null;
  };

/** A person of a family as the offerings know them, whether or not a member is linked to them. */
export type PhilPerson = {
  code: string;
  familyCode: string;
  name: string;
  surname: string;
  /** Nothing: has never made an offering. */
  lastOffering: string | null;
  state: string;
  district: string;
  /** The user who looked for the person's member record in vain. */
  notFoundBy: number | null;
  panNo: string | null;
  adharNo: string | null;
  hasDocumentImage: boolean;
};

export type Worker = {
  code: string;
  name: string;
  type: string;
  state: string;
  district: string;
  address: string | null;
};

export type Registry = { members: Member[]; philPersons: PhilPerson[]; workers: Worker[] };

export const recordStatuses = [
  'Not Updated',
  'FW In Progress',
  'FW Completed',
  'DA Reset',
  'FW Pending',
  'DA Approved',
  'DA Rejected',
  'SU Pending',
  'SU Rejected',
  'SU Approved',
  'SU Checked',
  'Merged',
];
const MERGED = recordStatuses.indexOf('Merged');
const NOT_UPDATED = ['Not Updated', 'FW In Progress', 'DA Reset', 'FW Pending'];

/**
 * Members to rely on in journeys, by serial number. "Me" is the user nation@kx.example. Everyone
 * else in the registry comes from the seed.
 */
export const samples = {
  /** Fanindra Nath Das, to be corrected; lives in Nadia, not linked to a family yet. */
  updatable: 100000,
  /** Kamala Das, to be corrected; linked to the sample family. */
  linked: 110000,
  /** Gopal Das, corrected by state@kx.example; of the sample family too. */
  updatedByAnother: 200000,
  /** Corrected by me, in approval. */
  inApproval: 210000,
  /** My correction, rejected by the district: only I may file it again. */
  rejected: 220000,
  /** In progress with another worker: no rule says whether it may be corrected. */
  inProgress: 230000,
  /** Approved; `merged` was merged into it. */
  primary: 240000,
  merged: 250000,
  /** Lives in Nepal. */
  abroad: 260000,
  /** Has a name and nothing else. */
  sparse: 270000,
  /** "Phanindra" sounds like the updatable member, "Kamala" doesn't, "Bimal" has never offered. */
  family: '500000000000',
} as const;

export const surnames = [
  ...['Das', 'Sarkar', 'Roy', 'Mondal', 'Ghosh', 'Saha', 'Dey', 'Paul', 'Biswas', 'Chakraborty'],
  ...['Bhattacharya', 'Banerjee', 'Mukherjee', 'Debnath', 'Nath', 'Baruah', 'Kalita', 'Gogoi'],
  ...['Mohanty', 'Sahoo', 'Pradhan', 'Behera', 'Mahato', 'Kumar', 'Singh', 'Prasad', 'Sharma'],
  ...['Deka', 'Patil', 'Joshi'],
];
const men = [
  ...['Asit', 'Bikash', 'Dilip', 'Gautam', 'Haradhan', 'Jadav', 'Kartik', 'Madhab', 'Nikhil'],
  ...['Prabir', 'Ramesh', 'Sanjay', 'Subrata', 'Tapan', 'Uttam', 'Arun', 'Biren', 'Chandan'],
  ...['Debasish', 'Manoj', 'Pranab', 'Rabindra', 'Sushil', 'Swapan', 'Lakshman', 'Jyotish'],
];
const women = [
  ...['Anima', 'Basanti', 'Chhaya', 'Dipali', 'Gita', 'Jaya', 'Kalpana', 'Lakshmi', 'Mamata'],
  ...['Namita', 'Parul', 'Rekha', 'Sabita', 'Shefali', 'Tulsi', 'Usha', 'Arati', 'Bina'],
  ...['Madhuri', 'Purnima', 'Rita', 'Sandhya', 'Sumitra', 'Pushpa'],
];
const middles = ['Kumar', 'Chandra', 'Nath', 'Lal', 'Ranjan', 'Mohan'];
const lanes = [
  ...['STATION ROAD', 'COLLEGE PARA', 'NETAJI SARANI', 'KALIBARI LANE', 'BAZAR ROAD'],
  ...['SCHOOL PARA', 'GANDHI ROAD', 'SATSANG LANE', 'HOSPITAL ROAD', 'MILAN PALLY'],
];
const landmarks = ['NEAR KALI MANDIR', 'BESIDE HIGH SCHOOL', 'OPP. POST OFFICE', 'NEAR WATER TANK'];

/** The same sequence of numbers from 0 to 1 at each start. */
function sequence(seed: number) {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let bits = Math.imul(state ^ (state >>> 15), 1 | state);
    bits = (bits + Math.imul(bits ^ (bits >>> 7), 61 | bits)) ^ bits;
    return ((bits ^ (bits >>> 14)) >>> 0) / 2 ** 32;
  };
}

function chooser(seed: number) {
  const next = sequence(seed);
  const upTo = (limit: number) => Math.floor(next() * limit);
  const pick = <T>(list: readonly T[]) => list[upTo(list.length)];
  const chance = (share: number) => next() < share;
  const day = (from: number, years: number) =>
    new Date(Date.UTC(from + upTo(years), upTo(12), 1 + upTo(28))).toISOString().slice(0, 10);
  return { upTo, pick, chance, day };
}
type Chooser = ReturnType<typeof chooser>;

const blank: Member = {
  memberKey: 0,
  fullName: '',
  guardianName: null,
  ritwikName: null,
  ritwikCode: null,
  memberShipDate: null,
  addressPermanent: null,
  recommendedPinCode: null,
  recommendedDistrict: null,
  recommendedState: null,
  contactNumber: null,
  email: null,
  memStatus: 1,
  inactiveReason: null,
  memberFamilyCode: null,
  memCode: null,
  memName: null,
  memSurname: null,
  suggestedMemberName: null,
  suggestedGuardianName: null,
  suggestedRitwikName: null,
  suggestedRitwikCode: null,
  involvedWorkers: null,
  comments: null,
  permanentAddressLine1: null,
  permanentAddressLine2: null,
  permanentPin: null,
  permanentPO: null,
  permanentDistrict: null,
  permanentState: null,
  presentAddressLine1: null,
  presentAddressLine2: null,
  presentPin: null,
  presentPO: null,
  presentDistrict: null,
  presentState: null,
  recordStatus: 0,
  updatedBy: null,
  migrationReviewed: 0,
  migrated: 0,
  primaryMemKey: null,
};

type Home = { line: string; landmark: string; pin: string | null; po: string | null } & Place;
type Place = { state: string; district: string };

function homeIn({ pick, upTo }: Chooser, { state, district }: Place): Home {
  const line = `${1 + upTo(180)}, ${pick(lanes)}, ${district}`;
  const offices = places[state]?.[district].offices;
  return {
    ...{ state, district, line, landmark: pick(landmarks) },
    pin: offices ? pick(pinsOf(state, district)) : null,
    po: offices ? pick(offices) : null,
  };
}

const foreignDistricts = Object.values(foreignPlaces).flatMap((states) =>
  Object.entries(states).flatMap(([state, districts]) =>
    districts.map((district) => ({ state, district })),
  ),
);

const oldAddress = ({ line, pin, district, state }: Home) => ({
  addressPermanent: line,
  recommendedPinCode: pin,
  recommendedDistrict: district,
  recommendedState: state,
});

const correctedAddress = ({ line, landmark, pin, po, district, state }: Home) => ({
  permanentAddressLine1: line,
  permanentAddressLine2: landmark,
  permanentPin: pin,
  permanentPO: po,
  permanentDistrict: district,
  permanentState: state,
  presentAddressLine1: line,
  presentAddressLine2: landmark,
  presentPin: pin,
  presentPO: po,
  presentDistrict: district,
  presentState: state,
});

const linkTo = ({ familyCode, code, name, surname }: PhilPerson) => ({
  memberFamilyCode: familyCode,
  memCode: code,
  memName: name,
  memSurname: surname,
});

// No mobile number in India begins with 5: a press on "call now" disturbs nobody.
const phoneOf = (memberKey: number) => String(5_500_000_000 + memberKey);

const corrected = (home: Home, updatedBy: number) => ({
  ...correctedAddress(home),
  memStatus: 2,
  updatedBy,
  comments: 'VISITED AT HOME',
});

function createWorkers(): Worker[] {
  const choose = chooser(11);
  const { pick, chance } = choose;
  return Array.from({ length: 160 }, (_, index) => {
    const { state, district } = pick(allDistricts);
    return {
      code: `RC${1001 + index}`,
      name: `${pick(men)} ${pick(middles)} ${pick(surnames)}`,
      type: pick(['SPR', 'ADJ', 'JK']),
      ...{ state, district },
      address: chance(0.3) ? pick(lanes) : null,
    };
  });
}

function sampleFamily(): PhilPerson[] {
  const person = (index: number, name: string, lastOffering: string | null): PhilPerson => ({
    code: `${samples.family.slice(0, 9)}${index}`,
    familyCode: samples.family,
    ...{ name, surname: 'Das', lastOffering },
    ...{ state: 'WEST BENGAL', district: 'NADIA' },
    ...{ notFoundBy: null, panNo: null, adharNo: null, hasDocumentImage: false },
  });
  return [
    person(1, 'Phanindra', '2026-11-02'),
    { ...person(2, 'Kamala', '2026-11-02'), panNo: 'ABCPD1234K', hasDocumentImage: true },
    person(3, 'Gopal', '2025-04-18'),
    { ...person(4, 'Bimal', null), notFoundBy: 2 },
  ];
}

function sampleMembers([, kamala, gopal]: PhilPerson[], [ritwik]: Worker[]): Member[] {
  const home: Home = {
    ...{ line: '12, STATION ROAD, KRISHNAGAR', landmark: 'NEAR KALI MANDIR' },
    ...{ pin: '741101', po: 'KRISHNAGAR', district: 'NADIA', state: 'WEST BENGAL' },
  };
  const member = (memberKey: number, fullName: string, more: Partial<Member>): Member => ({
    ...blank,
    ...{ memberKey, fullName, guardianName: 'Haripada Das' },
    ...{ ritwikName: ritwik.name, ritwikCode: ritwik.code, memberShipDate: '1998-03-05' },
    ...oldAddress(home),
    contactNumber: phoneOf(memberKey),
    ...more,
  });
  const nepal = { ...home, state: 'BAGMATI', district: 'KATHMANDU', pin: '44600', po: null };
  return [
    member(samples.updatable, 'Fanindra Nath Das', { recordStatus: 4 }),
    member(samples.linked, 'Kamala Das', { recordStatus: 4, ...linkTo(kamala) }),
    member(samples.updatedByAnother, 'Gopal Das', {
      ...{ recordStatus: 2, ...corrected(home, 2), ...linkTo(gopal) },
    }),
    member(samples.inApproval, 'Nirupama Das', {
      ...{ recordStatus: 5, ...corrected(home, 1), migrationReviewed: 1, migrated: 2 },
    }),
    member(samples.rejected, 'Sudhir Das', { recordStatus: 6, ...corrected(home, 1) }),
    member(samples.inProgress, 'Malati Das', { recordStatus: 1, updatedBy: 2 }),
    member(samples.primary, 'Jogesh Chandra Das', { recordStatus: 9, ...corrected(home, 2) }),
    member(samples.merged, 'Jogesh Das', {
      ...{ recordStatus: MERGED, primaryMemKey: samples.primary },
    }),
    member(samples.abroad, 'Hari Prasad Sharma', {
      ...{ recordStatus: 4, ...oldAddress({ ...nepal, line: '7, DURBAR MARG, KATHMANDU' }) },
    }),
    { ...blank, memberKey: samples.sparse, fullName: 'Parvati' },
  ];
}

/** The same registry at each start; a larger one begins with the smaller one's records. */
export function createRegistry(size: number): Registry {
  const choose = chooser(7);
  const { pick, upTo, chance, day } = choose;
  const workers = createWorkers();
  const philPersons = sampleFamily();
  const members = sampleMembers(philPersons, workers);
  let memberKey = 400000;
  let familyCode = 400_000_000_000;

  const addPerson = (surname: string, place: Place, isMan: boolean): PhilPerson => {
    const person = {
      code: String(3_000_000_000 + philPersons.length),
      familyCode: String(familyCode),
      ...{ name: pick(isMan ? men : women), surname },
      lastOffering: chance(0.12) ? null : day(2019, 7),
      ...{ state: place.state, district: place.district },
      notFoundBy: null,
      panNo: chance(0.15) ? `ABCPD${1000 + upTo(9000)}K` : null,
      adharNo: chance(0.3) ? String(100_000_000_000 + upTo(1e9)) : null,
      hasDocumentImage: chance(0.2),
    };
    philPersons.push(person);
    return person;
  };

  const addMember = (person: PhilPerson, guardianName: string, home: Home) => {
    memberKey++;
    const ritwik = pick(workers);
    const recordStatus = upTo(MERGED);
    const isUpdated = !NOT_UPDATED.includes(recordStatuses[recordStatus]);
    const middle = chance(0.4) && men.includes(person.name) ? `${pick(middles)} ` : '';
    const member: Member = {
      ...blank,
      ...{ memberKey, recordStatus },
      fullName: `${person.name} ${middle}${person.surname}`,
      guardianName: chance(0.05) ? null : guardianName,
      ...{ ritwikName: ritwik.name, ritwikCode: ritwik.code, memberShipDate: day(1965, 58) },
      ...oldAddress(home),
      ...(chance(0.05) && { recommendedPinCode: null }),
      contactNumber: chance(0.1) ? null : phoneOf(memberKey),
      email: chance(0.3) ? `${person.name.toLowerCase()}${memberKey}@mail.example` : null,
      ...(chance(0.85) && linkTo(person)),
      ...(isUpdated && corrected(home, 1 + upTo(3))),
      ...(isUpdated && chance(0.1) && { memStatus: 3, inactiveReason: 7 }),
    };
    members.push(member);
    if (recordStatus === 9 && chance(0.2)) {
      memberKey++;
      members.push({
        ...{ ...member, memberKey, recordStatus: MERGED, primaryMemKey: member.memberKey },
        ...{ memberFamilyCode: null, memCode: null, memName: null, memSurname: null },
      });
    }
  };

  while (members.length < size) {
    familyCode++;
    const surname = chance(0.15) ? 'Das' : pick(surnames);
    const home = homeIn(choose, pick(chance(0.04) ? foreignDistricts : allDistricts));
    const head = addPerson(surname, home, true);
    addMember(head, `${pick(men)} ${surname}`, home);
    for (let others = upTo(5); others > 0; others--) {
      const person = addPerson(surname, home, chance(0.4));
      if (chance(0.85)) addMember(person, `${head.name} ${surname}`, home);
      else if (chance(0.5)) person.notFoundBy = 1 + upTo(3);
    }
  }
  return { members, philPersons, workers };
}
