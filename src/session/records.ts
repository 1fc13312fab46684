/** The signed-in user's profile. The service leaves out what it doesn't know, or sends null. */
export type UserInfo = {
  /** Records name their creator, updater and field worker by this number. */
  id: number;
  first_name: string;
  last_name: string;
  role_name: string;
  state_name?: string | null;
  district_name?: string | null;
  contact_number?: string | null;
  /** The number in the KX registry; one-time codes go to it. */
  contact_number2?: string | null;
  verifiedEmailId?: string | null;
  profilePic?: string | null;
  family_code?: string | null;
  /** The user's name in the phil records. */
  phl_mem_name?: string | null;
  phl_mem_surname?: string | null;
  address?: string | null;
  pincode?: string | null;
  roleLocationList?: RoleLocationEntry[] | null;
};

/** One role of a user at one place. */
export type RoleLocationEntry = {
  drm_role_name: string;
  /** Empty: all states. */
  durlm_state: string | null;
  /** Empty: all districts. */
  durlm_district: string | null;
  /** Empty: "Active". */
  durlm_status: string | null;
};

/** The text of one record status. */
export type StatusCatalogEntry = {
  status_code: number;
  status_desc: string;
};

/** One setting of the service. Its value is in `date`, even if it isn't a date. */
export type ConfigEntry = {
  configName: string;
  date: string | number | null;
};

type YesNo = 'Y' | 'N' | null;

/** The address rules of one country. */
export type AddressAttribute = {
  /** In capitals. */
  country: string;
  /** The number of digits in the postal code, as text. */
  pinLength?: string | null;
  pinAttributeName?: string | null;
  stateAttributeName?: string | null;
  districtAttributeName?: string | null;
  postAttributeName?: string | null;
  localAdmName?: string | null;
  isPinRequired?: YesNo;
  isStateRequired?: YesNo;
  isDistrictRequired?: YesNo;
  isPoRequired?: YesNo;
  isLocalAdmNameRequired?: YesNo;
  /** The number of digits in a phone number. */
  contactNumberLength?: string | number | null;
  /** What a phone number must look like, as a regular expression. */
  contactNumberRegex?: string | null;
  isdCode?: string | null;
};

/** What the user may see and do: the top-level pages by label. */
export type PermissionTree = Record<string, PermissionNode>;

/** One page: its own description under "default", the pages below it under their labels. */
export type PermissionNode = {
  default?: PageDescription;
  [label: string]: PermissionNode | PageDescription | undefined;
};

export type PageDescription = {
  labelName: string;
  appIcon: string;
  appRoute: string;
  /** "C": a menu entry, alone or with entries below it. "T": a tab of the screen above it. */
  viewType: 'C' | 'T';
  PERMISSION?: { INDIA?: CountryPermissions };
};

/** Names of the actions granted in the whole country ("ALL") and in each state. */
export type CountryPermissions = {
  ALL?: string[];
  [state: string]: StatePermissions | string[] | undefined;
};

/** Names of the actions granted in the whole state ("ALL") and in each district. */
export type StatePermissions = Record<string, string[]>;

export type MenuEntry = SubMenuEntry & {
  viewType: 'C' | 'T';
  isColapsible: boolean;
  hasTabs: boolean;
  tabs: SubMenuEntry[];
  subMenu: SubMenuEntry[];
};

export type SubMenuEntry = {
  labelName: string;
  appIcon: string;
  appRoute: string;
};

/** The answer to a sign-in: a session, or the further step that the service asks for. */
export type SignInResult = {
  forcePwdReset?: boolean;
  requiredFamilyCode?: boolean;
  requiredVerifiedEmail?: boolean;
  /** Identifies this sign-in in the next step; sent back as received. */
  sessionId?: unknown;
  accessToken?: string;
  permissionsV3?: PermissionTree;
  /** How often a code may still be sent. */
  attemptsLeft?: number;
  linkedAccounts?: LinkedAccount[];
};

export type LinkedAccount = {
  role_name: string;
  email_id: string;
};

/** One member of a family code. At sign-in the service sends the first four fields only. */
export type FamilyCodeMember = {
  /** The member's serial number. */
  mem_key: string;
  mem_name: string;
  mem_surname: string;
  /** The last offering; 0, "0" or nothing: the member has never made one. */
  mem_last_transaction_date?: string | number | null;
  mem_family_code?: string;
  /** Sealed by the service and sent back unchanged. */
  enc_mem_key?: string;
  enc_last_transaction_date?: string;
};

/** The phone's position in decimal degrees, as text. */
export type LocationFix = {
  lat: string;
  long: string;
};

/** What the service needs to send push messages to this phone. */
export type PushRegistration = {
  device_id: string;
  token_id: string;
  platform: 'android' | 'ios';
};
