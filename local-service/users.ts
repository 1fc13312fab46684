import type { PageDescription, PermissionNode, PermissionTree } from '../src/session/records';
import { samples as registrySamples } from './registry';

type Area = NonNullable<NonNullable<PageDescription['PERMISSION']>['INDIA']>;

export type User = {
  id: number;
  email: string;
  password: string;
  /** What the user is there to show, for the list of sample users. */
  shows: string;
  profile: {
    first_name: string;
    last_name: string;
    role_name: string;
    state_name: string;
    district_name: string;
    family_code: string;
    contact_number: string;
  };
  permissions: PermissionTree;
  /** What a sign-in with the right password still asks for. */
  pending?: 'new password' | 'family member' | 'primary account' | 'approval';
};

type Page = {
  label: string;
  icon: string;
  route: string;
  /** Tabs of the page's screen. */
  tabs?: string[];
  /** Entries of the group that the page is. */
  entries?: Page[];
};

/** The whole side menu, in its order. */
const pages: Page[] = [
  { label: 'Statistics', icon: 'Statistics', route: 'Statistics' },
  {
    label: 'Master Search',
    icon: 'Mastersearch',
    route: 'Master search',
    tabs: ['Global Search', 'Keyword Search', 'Name Search', 'Are You Updated'],
  },
  { label: 'Update', icon: 'Update', route: 'Update' },
  { label: 'Oblate Register', icon: 'ObletRegister', route: 'Oblate register' },
  { label: 'KXNF', icon: 'KXNF', route: 'KXNF' },
  { label: 'Review Data', icon: 'RevApprovals', route: 'Review Data' },
  { label: 'Work History', icon: 'WorkHistory', route: 'Work History' },
  {
    label: 'Datum',
    icon: 'Datum',
    route: 'Datum',
    entries: [{ label: 'Print & Monitor', icon: 'PrintMonitor', route: 'PrintAndMonitor' }],
  },
  { label: 'Global wishlists', icon: 'global_wishlists', route: 'global_wishlists' },
  {
    label: 'KX 2.0',
    icon: 'KX2_0',
    route: 'KX 2.0',
    entries: [
      { label: 'Names To Update', icon: 'NamesToupdate', route: 'namesToupdate' },
      { label: 'Find Details', icon: 'FindDetail', route: 'findDatails' },
    ],
  },
  {
    label: 'KX 3.0',
    icon: 'KX3_0',
    route: 'KX 3.0',
    entries: [{ label: 'Defaulter List', icon: 'Defaulterlist', route: 'Defaulter list' }],
  },
  { label: 'KX 4.0', icon: 'KX3_0', route: 'kx-4-0' },
  { label: 'Merge FC', icon: 'MergeFC', route: 'Merge FC' },
  { label: 'Merge Data', icon: 'merge_data', route: 'merge_data' },
  { label: 'Ritwiki Account', icon: 'ritwiki_account', route: 'ritwiki_account' },
  { label: 'Paribhrity Account', icon: 'prvrt_account', route: 'prvrt_account' },
  { label: 'Oblation Devotion', icon: 'settlement', route: 'oblation_devotion' },
  { label: 'I.F.I.P', icon: 'razi', route: 'razi' },
  { label: 'Panja Status', icon: 'Profile', route: 'panja_details' },
  {
    label: 'KX Unsettled',
    icon: 'settlement',
    route: 'KX Unsettled',
    entries: [
      { label: 'VOD', icon: 'vod_unsettled', route: 'vod_unsettled' },
      { label: 'Mandir bills', icon: 'mandir_bill_unsettled', route: 'mandir_bill_unsettled' },
    ],
  },
  { label: 'Manage User', icon: 'ManageUser', route: 'Manage users' },
  { label: 'Point of Contact', icon: 'point_of_contact', route: 'PointOfContact' },
  { label: 'Notifications', icon: 'view_notifications', route: 'view_notifications' },
  { label: 'Profile', icon: 'Profile', route: 'Profile settings' },
];

function nodeOf({ label, icon, route, tabs = [], entries = [] }: Page, area: Area): PermissionNode {
  const describe = (labelName: string, viewType: 'C' | 'T'): PageDescription => ({
    labelName,
    appIcon: icon,
    appRoute: route,
    viewType,
    PERMISSION: { INDIA: area },
  });
  return {
    default: describe(label, 'C'),
    ...Object.fromEntries(tabs.map((tab) => [tab, { default: describe(tab, 'T') }])),
    ...Object.fromEntries(entries.map((entry) => [entry.label, nodeOf(entry, area)])),
  };
}

const treeOf = (area: Area, only?: string[]): PermissionTree =>
  Object.fromEntries(
    pages
      .filter(({ label }) => !only || only.includes(label))
      .map((page) => [page.label, nodeOf(page, area)]),
  );

const everyAction = [
  'can_access_contact_no',
  'can_print_datum',
  'can_export_to_excel',
  'can_view_active_datum',
  'can_view_inactive_datum',
  'can_add_oblate_online',
  'can_add_oblate_offline',
  'can_add_kx_photo',
  'can_add_sp_online',
  'can_add_sp_offline',
];

/** Every sample user signs in with this. */
export const SAMPLE_PASSWORD = 'Sample@123';

type Details = Omit<User, 'id' | 'password' | 'profile'> &
  Partial<User['profile'] & Pick<User, 'password'>>;

export const newUser = (details: Details, id: number): User => {
  const { email, shows, permissions, pending, password = SAMPLE_PASSWORD, ...profile } = details;
  return {
    id,
    email,
    shows,
    permissions,
    pending,
    password,
    profile: {
      first_name: 'Asha',
      last_name: 'Sen',
      role_name: 'Field Worker',
      state_name: 'WEST BENGAL',
      district_name: 'NADIA',
      family_code: String(100_000_000_000 + id),
      contact_number: String(9_800_000_000 + id),
      ...profile,
    },
  };
};

const nadia: Area = { 'WEST BENGAL': { NADIA: everyAction } };

const samples: Details[] = [
  {
    email: 'nation@kx.example',
    shows: 'works nation-wide, with every right',
    first_name: 'Nirmal',
    last_name: 'Roy',
    role_name: 'Central Office',
    permissions: treeOf({ ALL: everyAction }),
  },
  {
    email: 'state@kx.example',
    shows: 'works in one state, West Bengal',
    first_name: 'Sumitra',
    last_name: 'Das',
    role_name: 'State Admin',
    permissions: treeOf({ 'WEST BENGAL': { ALL: everyAction } }),
  },
  {
    email: 'district@kx.example',
    shows: 'works in one district, Nadia',
    role_name: 'District Admin',
    permissions: treeOf(nadia),
  },
  {
    email: 'fewest@kx.example',
    shows: 'has the fewest rights: statistics and member search, no contact numbers',
    first_name: 'Bimal',
    last_name: 'Pal',
    permissions: treeOf({ 'WEST BENGAL': { NADIA: [] } }, ['Statistics', 'Master Search']),
  },
  {
    email: 'forgetful@kx.example',
    shows: 'has forgotten the password: "Forgot password?" sends a code',
    permissions: treeOf(nadia),
  },
  {
    email: 'renew@kx.example',
    shows: 'has to choose a new password first',
    permissions: treeOf(nadia),
    pending: 'new password',
  },
  {
    email: 'family@kx.example',
    shows: `has to show first who he is in the family ${registrySamples.family}`,
    permissions: treeOf(nadia),
    pending: 'family member',
  },
  {
    email: 'roles@kx.example',
    shows: 'has three linked roles and has to choose the primary one first',
    permissions: treeOf(nadia),
    pending: 'primary account',
  },
];

export const createUsers = () => samples.map((sample, index) => newUser(sample, index + 1));
