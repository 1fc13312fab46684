import type { Area } from './areas';
import { addDays, daysAgo } from './days';
import { createDice, type Dice } from './dice';
import { givenName, men, middleNames, surnames } from './names';
import { allDistricts, foreignPlaces, pinsOf, places } from './places';
import {
  statusCode,
  type Member,
  type PhilPerson,
  type RecordStatus,
  type Registry,
  type Worker,
} from './records';

/**
 * Members on whom journeys rely, by serial number. "I" am nation@kx.example. All other members are
 * made up, the same ones at each start.
 */
export const samples = {
  /** Fanindra Nath Das of Nadia, open to corrections, not linked to a family yet. */
  updatable: 100000,
  /** Kamala Das, open to corrections, linked to the sample family. */
  linked: 110000,
  /** Gopal Das of the sample family, corrected by state@kx.example. */
  updatedByAnother: 200000,
  /** I corrected it; now it is in approval. */
  inApproval: 210000,
  /** The district rejected my correction: only I may file it again. */
  rejected: 220000,
  /** Another worker has begun to correct it. */
  inProgress: 230000,
  /** Approved; `merged` was merged into it. */
  primary: 240000,
  merged: 250000,
  /** Lives in Nepal. */
  abroad: 260000,
  /** Has a name and nothing else. */
  sparse: 270000,
  /**
   * The sample family's code. Its Phanindra sounds like the member `updatable`, its Kamala doesn't;
   * its Bimal has no surname, has never made an offering and has no record.
   */
  family: '500000000000',
  /** Dilip Chandra Bhattacharya, ritwik of every fourth member of Nadia, and his family code. */
  ritwik: 'RC1001',
  ritwikFamily: '600000001001',
} as const;

const streets = [
  'STATION ROAD',
  'COLLEGE PARA',
  'NETAJI SARANI',
  'KALIBARI LANE',
  'BAZAR ROAD',
  'SCHOOL PARA',
  'GANDHI ROAD',
  'STADIUM ROAD',
  'HOSPITAL ROAD',
  'MILAN PALLY',
];
const landmarks = ['NEAR KALI MANDIR', 'BESIDE HIGH SCHOOL', 'OPP. POST OFFICE', 'NEAR WATER TANK'];

type Home = {
  line: string;
  landmark: string;
  state: string;
  district: string;
  pin: string | null;
  office: string | null;
};

const placesAbroad = Object.values(foreignPlaces).flatMap((states) =>
  Object.entries(states).flatMap(([state, districts]) =>
    districts.map((district) => ({ state, district })),
  ),
);

const nadia = { state: 'WEST BENGAL', district: 'NADIA' };

function findHome({ pick, upTo, chance }: Dice): Home {
  const place = chance(0.35) ? nadia : pick(chance(0.05) ? placesAbroad : allDistricts);
  const { state, district } = place;
  const offices = places[state]?.[district].offices;
  return {
    line: `${1 + upTo(180)}, ${pick(streets)}, ${district}`,
    landmark: pick(landmarks),
    state,
    district,
    pin: offices ? pick(pinsOf(state, district)) : null,
    office: offices ? pick(offices) : null,
  };
}

const oldAddress = ({ line, pin, district, state }: Home) => ({
  addressPermanent: line,
  recommendedPinCode: pin,
  recommendedDistrict: district,
  recommendedState: state,
});

const filedBy = (userId: number, day: string) => ({
  updatedBy: userId,
  updatedAt: `${day}T09:30:00.000Z`,
});

const correctedBy = (
  userId: number,
  day: string,
  { line, landmark, pin, office, district, state }: Home,
) => ({
  permanentAddressLine1: line,
  permanentAddressLine2: landmark,
  permanentPin: pin,
  permanentPO: office,
  permanentDistrict: district,
  permanentState: state,
  presentAddressLine1: line,
  presentAddressLine2: landmark,
  presentPin: pin,
  presentPO: office,
  presentDistrict: district,
  presentState: state,
  memStatus: 2,
  ...filedBy(userId, day),
  standingSince: day,
  comments: 'VISITED AT HOME',
});

const linkedTo = ({ familyCode, code, name, surname }: PhilPerson) => ({
  memberFamilyCode: familyCode,
  memCode: code,
  memName: name,
  memSurname: surname,
});

// No mobile number in India begins with 5, so "call now" disturbs nobody.
const phoneOf = (memberKey: number) => String(5_500_000_000 + memberKey);

function createWorkers(): Worker[] {
  const { pick, chance } = createDice('workers');
  const ritwik: Worker = {
    code: samples.ritwik,
    familyCode: samples.ritwikFamily,
    name: 'Dilip Chandra Bhattacharya',
    type: 'SPR',
    ...nadia,
  };
  const others = Array.from({ length: 160 }, (_, index) => ({
    code: `RC${1002 + index}`,
    familyCode: String(600_000_001_002 + index),
    name: `${pick(men)} ${pick(middleNames)} ${pick(surnames)}`,
    type: pick(['SPR', 'ADJ', 'JK']),
    ...pick(allDistricts),
    address: chance(0.3) ? pick(streets) : undefined,
  }));
  return [ritwik, ...others];
}

function sampleFamily(): PhilPerson[] {
  const das = {
    familyCode: samples.family,
    surname: 'Das',
    address: '12, STATION ROAD, KRISHNAGAR',
    pin: '741101',
    ...nadia,
  };
  const lastOffering = daysAgo(40);
  return [
    { ...das, code: '5000000001', name: 'Phanindra', lastOffering },
    { ...das, code: '5000000002', name: 'Kamala', lastOffering, panNo: 'ABCPD1234K' },
    { ...das, code: '5000000003', name: 'Gopal', lastOffering: daysAgo(600) },
    { ...das, code: '5000000004', name: 'Bimal', surname: null, notFoundBy: 2 },
  ];
}

function sampleMembers([, kamala, gopal]: PhilPerson[], [ritwik]: Worker[]): Member[] {
  const home: Home = {
    line: '12, STATION ROAD, KRISHNAGAR',
    landmark: 'NEAR KALI MANDIR',
    pin: '741101',
    office: 'KRISHNAGAR',
    ...nadia,
  };
  const inNepal = { ...home, line: '7, DURBAR MARG', district: 'KATHMANDU', state: 'BAGMATI' };
  const member = (
    memberKey: number,
    fullName: string,
    status: RecordStatus,
    ...more: Partial<Member>[]
  ): Member => ({
    memberKey,
    fullName,
    recordStatus: statusCode(status),
    guardianName: 'Haripada Das',
    ritwikName: ritwik.name,
    ritwikCode: ritwik.code,
    memberShipDate: '1998-03-05',
    contactNumber: phoneOf(memberKey),
    memStatus: 1,
    ...oldAddress(home),
    ...Object.assign({}, ...more),
  });
  const [byMe, byAnother] = [1, 2].map((id) => correctedBy(id, daysAgo(12), home));
  return [
    member(samples.updatable, 'Fanindra Nath Das', 'FW Pending'),
    member(samples.linked, 'Kamala Das', 'FW Pending', linkedTo(kamala)),
    member(samples.updatedByAnother, 'Gopal Das', 'FW Completed', byAnother, linkedTo(gopal)),
    member(samples.inApproval, 'Nirupama Das', 'DA Approved', byMe, {
      migrationReviewed: 1,
      migrated: 2,
    }),
    member(samples.rejected, 'Sudhir Das', 'DA Rejected', byMe),
    member(samples.inProgress, 'Malati Das', 'FW In Progress', filedBy(2, daysAgo(1))),
    member(samples.primary, 'Jogesh Chandra Das', 'SU Approved', byAnother),
    member(samples.merged, 'Jogesh Das', 'Merged', { primaryMemKey: samples.primary }),
    member(
      samples.abroad,
      'Hari Prasad Sharma',
      'FW Pending',
      oldAddress({ ...inNepal, pin: '44600' }),
    ),
    { memberKey: samples.sparse, fullName: 'Parvati', recordStatus: statusCode('Not Updated') },
  ];
}

/** The phil office has taken one in eight off the list of defaulters. */
const clearing = (code: number, lastOffering = daysAgo(0)) =>
  code % 8 === 0 && lastOffering < daysAgo(189) ? daysAgo(code % 9) : undefined;

/** Most still make offerings; some have stopped, and a few have only paused. */
function offerings({ upTo, chance }: Dice): Pick<PhilPerson, 'lastOffering' | 'offeringBefore'> {
  if (chance(0.08)) return {};
  if (chance(0.25)) return { lastOffering: daysAgo(190 + upTo(900)) };
  const lastOffering = daysAgo(upTo(90));
  return chance(0.12)
    ? { lastOffering, offeringBefore: addDays(lastOffering, -200 - upTo(500)) }
    : { lastOffering };
}

function createPerson(
  dice: Dice,
  ids: Pick<PhilPerson, 'code' | 'familyCode' | 'surname'>,
  { line, pin, state, district }: Home,
): PhilPerson {
  const { upTo, chance } = dice;
  const person = {
    ...ids,
    name: givenName(dice),
    address: line,
    pin,
    state,
    district,
    contactNumber: chance(0.7) ? phoneOf(Number(ids.code) % 1e6) : undefined,
    ...offerings(dice),
    panNo: chance(0.15) ? `ABCPD${1000 + upTo(9000)}K` : undefined,
    adharNo: chance(0.3) ? String(100_000_000_000 + upTo(1e9)) : undefined,
    hasDocumentImage: chance(0.2),
  };
  return { ...person, clearedOn: clearing(Number(ids.code), person.lastOffering) };
}

const openStatuses: RecordStatus[] = ['Not Updated', 'DA Reset', 'FW Pending'];

/** How often each status comes. */
const statusMix = Object.entries<number>({
  'Not Updated': 5,
  'DA Reset': 2,
  'FW Pending': 9,
  'FW Completed': 6,
  'DA Approved': 3,
  'DA Rejected': 2,
  'SU Pending': 2,
  'SU Rejected': 1,
  'SU Approved': 9,
  'SU Checked': 1,
} satisfies Partial<Record<RecordStatus, number>>).flatMap(([status, often]) =>
  Array<RecordStatus>(often).fill(status as RecordStatus),
);

/** Another address in the same place, because a correction has to change something. */
const movedWithin = (home: Home, number: number): Home => ({
  ...home,
  line: `${1 + (number % 90)}, SCHOOL PARA, ${home.district}`,
});

function createMember(
  { pick, upTo, chance, day: anyDay }: Dice,
  memberKey: number,
  person: PhilPerson,
  guardianName: string,
  ritwik: Worker,
  userId: number,
  home: Home,
): Member {
  const status = pick(statusMix);
  const day = daysAgo(upTo(1 + upTo(400)));
  const isCorrected = !openStatuses.includes(status);
  const middleName = men.includes(person.name) && chance(0.6) ? `${pick(middleNames)} ` : '';
  return {
    memberKey,
    recordStatus: statusCode(status),
    fullName: `${person.name} ${middleName}${person.surname}`,
    guardianName: chance(0.05) ? null : guardianName,
    ritwikName: ritwik.name,
    ritwikCode: ritwik.code,
    memberShipDate: anyDay(1965, 58),
    contactNumber: chance(0.1) ? null : phoneOf(memberKey),
    email: chance(0.3) ? `${person.name.toLowerCase()}${memberKey}@mail.example` : null,
    memStatus: 1,
    ...oldAddress(chance(0.05) ? { ...home, pin: null } : home),
    ...(chance(0.85) && linkedTo(person)),
    ...(status === 'DA Reset' && filedBy(userId, day)),
    ...(isCorrected &&
      correctedBy(userId, day, memberKey % 3 ? home : movedWithin(home, memberKey))),
    ...(isCorrected &&
      middleName &&
      memberKey % 2 && { suggestedMemberName: `${person.name} ${person.surname}` }),
    ...(isCorrected && chance(0.1) && { memStatus: 3, inactiveReason: 7 }),
  };
}

type Staff = { id: number; level: string; areas: Area[]; profile: { family_code: string } }[];

/**
 * The same records at each start; a larger registry begins with those of a smaller one. Days are
 * counted from today, and records are corrected by the field workers of their district. The first
 * families are those of the staff.
 */
export function createRegistry(size: number, staff: Staff): Registry {
  const dice = createDice('members');
  const { pick, upTo, chance } = dice;
  const workers = createWorkers();
  const philPersons = sampleFamily();
  const members = sampleMembers(philPersons, workers);
  const staffFamilies = staff.map(({ profile }) => profile.family_code);
  const nextSerial = () => 400_000 + members.length;
  const workersOf = (home: Home) =>
    staff.filter(({ level, areas: [area] }) => level === 'fw' && area?.district === home.district);

  while (members.length < size) {
    const home = findHome(dice);
    const surname = chance(0.15) ? 'Das' : pick(surnames);
    const familyCode = staffFamilies.shift() ?? String(400_000_000_000 + philPersons.length);
    const head = `${pick(men)} ${surname}`;
    const staffHere = workersOf(home);
    const nextUser = () => (staffHere.length ? pick(staffHere).id : 1);
    for (let left = 1 + upTo(6); left > 0; left--) {
      const code = String(3_000_000_000 + philPersons.length);
      const person = createPerson(dice, { code, familyCode, surname }, home);
      philPersons.push(person);
      if (chance(0.1)) {
        person.notFoundBy = chance(0.5) ? nextUser() : undefined;
        continue;
      }
      const ritwik = home.district === nadia.district && chance(0.25) ? workers[0] : pick(workers);
      const user = nextUser();
      const member = createMember(dice, nextSerial(), person, head, ritwik, user, home);
      members.push(member);
      if (member.recordStatus === statusCode('SU Approved') && chance(0.2)) {
        members.push({
          memberKey: nextSerial(),
          fullName: member.fullName,
          guardianName: member.guardianName,
          ...oldAddress(home),
          recordStatus: statusCode('Merged'),
          primaryMemKey: member.memberKey,
        });
      }
    }
  }
  return { members, philPersons, workers };
}
