import type {
  CountryPermissions,
  PageDescription,
  PermissionNode,
  PermissionTree,
  StatePermissions,
} from '../src/session/records';
import type { Area } from './areas';

type Page = {
  label: string;
  icon: string;
  route: string;
  /** Tabs of the page's screen. */
  tabs?: string[];
  /** The pages below this one, if it is a group of the menu. */
  entries?: Page[];
};

/** The whole side menu, in its order. */
const pages: Page[] = [
  {
    label: 'Statistics',
    icon: 'Statistics',
    route: 'Statistics',
    tabs: [
      'All Reports',
      'Phase 1',
      'Phase 2',
      'Phase 3',
      'My Stats',
      'Reach Report',
      'Stag WishList Report',
      'Rejections Report',
      'Visit Report',
      'User Login Report',
      'IV Deposit Report',
      'Defaulter dynamics report',
      'Oblate Statistics',
      'Ritwik Report',
    ],
  },
  {
    label: 'Master Search',
    icon: 'Mastersearch',
    route: 'Master search',
    tabs: ['Global Search', 'Keyword Search', 'Name Search', 'Are You Updated'],
  },
  { label: 'Update', icon: 'Update', route: 'Update' },
  { label: 'Oblate Register', icon: 'ObletRegister', route: 'Oblate register' },
  { label: 'KXNF', icon: 'KXNF', route: 'KXNF', tabs: ['My KXNF', 'Others KXNF'] },
  {
    label: 'Review Data',
    icon: 'RevApprovals',
    route: 'Review Data',
    tabs: ['Update Data', 'FC Merge data', 'SL Merge Review'],
  },
  {
    label: 'Work History',
    icon: 'WorkHistory',
    route: 'Work History',
    tabs: [
      'Member Updates',
      'Merged FCs',
      'District Review History',
      'Final Review History',
      'My Oblates',
      'SP Entries',
    ],
  },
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
      {
        label: 'Find Details',
        icon: 'FindDetail',
        route: 'findDatails',
        tabs: ['Assigned List', 'Transfer Requests', 'Not Found List'],
      },
    ],
  },
  {
    label: 'KX 3.0',
    icon: 'KX3_0',
    route: 'KX 3.0',
    entries: [
      {
        label: 'Defaulter List',
        icon: 'Defaulterlist',
        route: 'Defaulter list',
        tabs: ['Defaulters', 'Reached', 'Restored'],
      },
    ],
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

const fieldActions = [
  'can_access_contact_no',
  'can_access_defaulter_contact_no',
  'can_access_visit_contact_no',
  'can_mark_reach',
  'can_mark_notfound',
  'can_mark_entity',
  'can_mark_other_country',
  'can_migrate_phil_datum',
  'can_mark_defaulter_inactive',
  'can_update_defaulter_info',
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
const districtActions = [
  ...fieldActions,
  'can_access_rejection_details',
  'can_rename_others_wishlist',
  'can_delete_others_wishlist',
  'can_delete_others_wishlist_item',
  'review_updated_data_approve',
  'review_updated_data_reject',
  'review_updated_data_reset',
];

/** What a user may do by his level: field worker, district administrator, super user. */
export const actionsOf = {
  fw: fieldActions,
  da: districtActions,
  su: [
    ...districtActions,
    'review_updated_data_mark_for_final_approve',
    'suu_fw_update_review',
    'can_manage_super_user',
  ],
};

/** What a role lets its user do in an area: the actions on a page; undefined if it is hidden. */
export type Grant = { area: Area; actionsOn: (page: string) => string[] | undefined };

const joined = (one: string[] = [], other: string[] = []) => [...new Set([...one, ...other])];

function grantedOn(page: string, grants: Grant[]): CountryPermissions | undefined {
  const country: CountryPermissions = {};
  for (const { area, actionsOn } of grants) {
    const actions = actionsOn(page);
    if (!actions) continue;
    const { state, district } = area;
    if (!state) {
      country.ALL = joined(country.ALL, actions);
      continue;
    }
    const inState = country[state] as StatePermissions | undefined;
    const place = district ?? 'ALL';
    country[state] = { ...inState, [place]: joined(inState?.[place], actions) };
  }
  return Object.keys(country).length ? country : undefined;
}

function nodeOf({ label, icon, route, tabs = [], entries = [] }: Page, grant: CountryPermissions) {
  const describe = (labelName: string, viewType: 'C' | 'T'): PageDescription => ({
    labelName,
    appIcon: icon,
    appRoute: route,
    viewType,
    PERMISSION: { INDIA: grant },
  });
  const node: PermissionNode = { default: describe(label, 'C') };
  for (const tab of tabs) node[tab] = { default: describe(tab, 'T') };
  for (const entry of entries) node[entry.label] = nodeOf(entry, grant);
  return node;
}

/** The pages that these grants open, in the order of the menu. */
export function permissionsFor(grants: Grant[]): PermissionTree {
  const tree: PermissionTree = {};
  for (const page of pages) {
    const grant = grantedOn(page.label, grants);
    if (grant) tree[page.label] = nodeOf(page, grant);
  }
  return tree;
}
