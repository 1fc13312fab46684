import type { PermissionTree, UserInfo } from '../src/session/records';
import type { Area } from './areas';
import { createDice } from './dice';
import { givenName, surnames } from './names';
import { allDistricts, pinsOf, places } from './places';
import { samples as registrySamples } from './registry';
import { rightsOf, roleLevels, usualLevel, type Level, type Role } from './roles';

export type { Level } from './roles';

type KnownOfAll = 'state_name' | 'district_name' | 'family_code' | 'contact_number';

export type User = {
  id: number;
  email: string;
  /** The addresses of all accounts that were merged into this one: each of them opens it. */
  mergedEmails?: string[];
  password: string;
  roles: Role[];
  /** The highest of his roles. */
  level: Level;
  /** Where he works; an empty list means the whole country. */
  areas: Area[];
  /** What a sample user is there to show. All others only give sample records an author. */
  shows?: string;
  /** The user's own code, if he is a ritwik. */
  ritwikCode?: string;
  profile: Omit<UserInfo, 'id' | 'roleLocationList'> & Record<KnownOfAll, string>;
  permissions: PermissionTree;
  /** What a sign-in with the right password still asks for. */
  pending?: 'new password' | 'family member' | 'primary account' | 'approval';
  /** Can't sign in. */
  blocked?: boolean;
};

/** Every sample user signs in with this. */
export const SAMPLE_PASSWORD = 'Sample@123';

type Name = Pick<User['profile'], 'first_name' | 'last_name'>;

type Details = Partial<Omit<User, 'id' | 'profile' | 'roles' | 'permissions'> & User['profile']> &
  Pick<User, 'email'> &
  Name & {
    /** A key of `roleLevels`, where it isn't the usual one. */
    roleLevel?: string;
  };

const nadia = { state: 'WEST BENGAL', district: 'NADIA' };

/** The profile that everybody has, except for what a user's own details say. */
function profileOf(
  id: number,
  areas: Area[],
  known: Partial<User['profile']> & Name & Pick<User['profile'], 'role_name'>,
) {
  const [{ state, district }] = [...areas, nadia];
  const {
    first_name,
    last_name,
    state_name = state!,
    district_name = district ?? Object.keys(places[state!])[0],
    contact_number = String(9_800_000_000 + id),
  } = known;
  return {
    state_name,
    district_name,
    contact_number,
    contact_number2: contact_number,
    phl_mem_name: first_name,
    phl_mem_surname: last_name,
    family_code: String(300_000_000_000 + id),
    address: `12, STATION ROAD, ${district_name}`,
    pincode: pinsOf(state_name, district_name)[0],
    ...known,
  };
}

const ROLES_OF_ONE = 100;

export function newUser(details: Details, id: number): User {
  const { email, shows, ritwikCode, pending, level = 'fw', areas = [nadia], ...rest } = details;
  const { password = SAMPLE_PASSWORD, roleLevel, ...known } = rest;
  const places = areas.length ? areas : [{}];
  const levels = places.map((place) => roleLevel ?? usualLevel(level, place));
  const { role_name = roleLevels[levels[0]].role } = known;
  const roles = places.map((place, index) => ({
    ...place,
    id: ROLES_OF_ONE * id + index,
    level: levels[index],
    name: known.role_name ?? roleLevels[levels[index]].role,
    without: [],
  }));
  return {
    id,
    email,
    password,
    roles,
    ...rightsOf(roles),
    shows,
    ritwikCode,
    pending,
    profile: profileOf(id, areas, { verifiedEmailId: email, ...known, role_name }),
  };
}

/** Gives a user other roles, and the rights that go with them from his next sign-in on. */
export function changeRoles(user: User, roles: Role[]) {
  Object.assign(user, { roles }, rightsOf(roles));
}

export const nameOf = ({ profile }: User) => `${profile.first_name} ${profile.last_name}`;

const samples: Details[] = [
  {
    email: 'nation@kx.example',
    shows: 'works nation-wide, with every right',
    first_name: 'Nirmal',
    last_name: 'Roy',
    role_name: 'Central Office',
    level: 'su',
    areas: [],
  },
  {
    email: 'state@kx.example',
    shows: 'works in one state, West Bengal',
    first_name: 'Sumitra',
    last_name: 'Das',
    role_name: 'State Admin',
    level: 'da',
    areas: [{ state: nadia.state }],
    district_name: nadia.district,
  },
  {
    email: 'district@kx.example',
    shows: 'administers one district, Nadia',
    first_name: 'Asha',
    last_name: 'Sen',
    level: 'da',
  },
  {
    email: 'fewest@kx.example',
    shows: 'has the fewest rights: statistics and member search, no contact numbers',
    first_name: 'Bimal',
    last_name: 'Pal',
    roleLevel: 'REPORT LEVEL',
  },
  {
    email: 'forgetful@kx.example',
    shows: 'has forgotten the password: "Forgot password?" sends a code',
    first_name: 'Kamal',
    last_name: 'Pal',
  },
  {
    email: 'renew@kx.example',
    shows: 'has to choose a new password first',
    first_name: 'Mina',
    last_name: 'Dutta',
    pending: 'new password',
  },
  {
    email: 'family@kx.example',
    shows: `has to show first who he is in the family ${registrySamples.family}`,
    first_name: 'Haripada',
    last_name: 'Ghosh',
    pending: 'family member',
  },
  {
    email: 'roles@kx.example',
    shows: 'has three linked roles and has to choose the primary one first',
    first_name: 'Sarada',
    last_name: 'Chakraborty',
    pending: 'primary account',
  },
  {
    email: 'several@kx.example',
    shows: 'works in several states, but not in all: Assam, and two districts of Odisha',
    first_name: 'Ranjan',
    last_name: 'Baruah',
    level: 'da',
    areas: [
      { state: 'ASSAM' },
      { state: 'ODISHA', district: 'CUTTACK' },
      { state: 'ODISHA', district: 'PURI' },
    ],
  },
  {
    email: 'admin@kx.example',
    shows: 'administers the users of the whole country',
    first_name: 'Pratima',
    last_name: 'Ghosh',
    role_name: 'Administrator',
    level: 'su',
    areas: [],
    district_name: 'KOLKATA',
  },
  {
    email: 'ritwik@kx.example',
    shows: 'is a ritwik with members of his own',
    first_name: 'Dilip Chandra',
    last_name: 'Bhattacharya',
    role_name: 'Ritwik',
    ritwikCode: registrySamples.ritwik,
    family_code: registrySamples.ritwikFamily,
  },
  {
    email: 'worker@kx.example',
    shows: 'is a field worker of Nadia',
    first_name: 'Tapan',
    last_name: 'Mondal',
  },
  {
    email: 'colleague@kx.example',
    shows: 'is another field worker of Nadia',
    first_name: 'Rekha',
    last_name: 'Biswas',
  },
];

/** Two field workers and an administrator for each district. */
function colleagues(): Details[] {
  const dice = createDice('colleagues');
  return allDistricts.flatMap((place, index) =>
    (['fw', 'fw', 'da'] as const).map((level, turn) => ({
      email: `${level}${3 * index + turn + 1}@kx.example`,
      first_name: givenName(dice),
      last_name: dice.pick(surnames),
      level,
      areas: [place],
    })),
  );
}

export const createUsers = () =>
  [...samples, ...colleagues()].map((details, index) => newUser(details, index + 1));
