import { isEmail, normalizePhone } from '@/common/input';
import type { Rule } from '@/common/rules';
import type { RoleLocationEntry, UserInfo } from '@/session/records';
import { INDIA, isWholePin } from '@/shared-views/address/countries';
import { placeRules } from '@/shared-views/address/rules';

/** What a user can change about himself, under the names of his profile. */
export type Details = Record<
  'contact_number' | 'verifiedEmailId' | 'address' | 'pincode' | 'state_name' | 'district_name',
  string
>;

const textOf = (value: unknown) => String(value ?? '');

export const detailsOf = (user: Partial<UserInfo>): Details => ({
  contact_number: normalizePhone(user.contact_number),
  verifiedEmailId: textOf(user.verifiedEmailId),
  address: textOf(user.address),
  pincode: textOf(user.pincode),
  state_name: textOf(user.state_name),
  district_name: textOf(user.district_name),
});

/** Unchanged values always pass: they aren't sent, so an odd one must not hold up other changes. */
export const rules: Rule<Details>[] = [
  {
    field: 'contact_number',
    test: (text, _, initial) => text === initial.contact_number || /^\d{10}$/.test(text),
    message: 'Enter a number of 10 digits',
  },
  {
    field: 'verifiedEmailId',
    test: (text, _, initial) => text === initial.verifiedEmailId || isEmail(text),
    message: 'Enter a valid email address',
  },
  ...placeRules<Details>({ pin: 'pincode' }),
];

/** A new PIN code needs its own state and district: those of the former one are stale. */
export const isPlaced = ({ pincode, state_name, district_name }: Details, before: Details) =>
  pincode === before.pincode || !isWholePin(pincode, INDIA) || Boolean(state_name && district_name);

/** The service can't be told that a field was emptied: such a field keeps what it held. */
export function restoredFields(edited: Details, before: Details): Partial<Details> {
  const { address, pincode, state_name, district_name } = before;
  return {
    ...(edited.address.trim() ? {} : { address }),
    ...(edited.pincode ? {} : { pincode, state_name, district_name }),
  };
}

export const withoutGaps = (edited: Details, before: Details): Details => ({
  ...edited,
  ...restoredFields(edited, before),
});

export const hasChanges = (edited: Details, before: Details) =>
  Object.entries(withoutGaps(edited, before)).some(
    ([field, text]) => text !== before[field as keyof Details],
  );

const nothing = {
  pinCode: '',
  stateName: '',
  districtName: '',
  contactNumber: '',
  email: '',
  address: '',
  firstName: '',
  lastName: '',
  // The sessions of accepted codes
  SessionId: '',
  mobileSession: '',
  emailSession: '',
};

/** A change of the profile as it is sent: all fields, each unchanged one as an empty text. */
export type ProfileChangeRequest = typeof nothing;

export function requestOf(edited: Details, before: Details): ProfileChangeRequest {
  const stays = (field: keyof Details) => edited[field] === before[field];
  const changed = (field: keyof Details) => (stays(field) ? '' : edited[field]);
  const isThere = stays('pincode') && stays('state_name') && stays('district_name');
  return {
    ...nothing,
    ...(!isThere && {
      pinCode: edited.pincode,
      stateName: edited.state_name,
      districtName: edited.district_name,
    }),
    contactNumber: changed('contact_number'),
    email: changed('verifiedEmailId'),
    address: changed('address'),
  };
}

/** The details as the user has edited them, and the request that sends the changes. */
export type ProfileChange = { edited: Details; request: ProfileChangeRequest };

/** A new number or e-mail address has to be proven first. */
export const needsCodes = ({ contactNumber, email, SessionId }: ProfileChangeRequest) =>
  Boolean(contactNumber || email) && !SessionId;

const inCapitals = (details: Details) =>
  Object.fromEntries(
    Object.entries(details).map(([field, text]) => [field, text.trim().toUpperCase()]),
  ) as Details;

/** Whether a profile has all that a request was to change, whatever its capitals and blanks. */
export function isIn(profile: Partial<UserInfo>, { edited, request }: ProfileChange) {
  const missing = requestOf(inCapitals(edited), inCapitals(detailsOf(profile)));
  const fields = Object.keys(request) as (keyof ProfileChangeRequest)[];
  return !fields.some((field) => request[field] && missing[field]);
}

type Statuses = string[];

/** Where a user works: by role, state and district, each in the order in which it first occurs. */
export function groupByRoleAndState(list?: RoleLocationEntry[] | null) {
  const roles = new Map<string, Map<string, Map<string, Statuses>>>();
  for (const { drm_role_name, durlm_state, durlm_district, durlm_status } of list ?? []) {
    const states = entryOf(roles, drm_role_name, () => new Map());
    const districts = entryOf(states, String(durlm_state), () => new Map());
    entryOf(districts, String(durlm_district), (): Statuses => []).push(durlm_status || 'Active');
  }
  return roles;
}

function entryOf<Value>(map: Map<string, Value>, key: string, make: () => Value): Value {
  const value = map.get(key) ?? make();
  map.set(key, value);
  return value;
}
