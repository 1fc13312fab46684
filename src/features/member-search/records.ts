export type MemberSearchHit = {
  /** The serial number. */
  mk?: string;
  fn?: string;
  ln?: string;
  /** The guardian's first and last name. */
  gfn?: string;
  gln?: string;
  add?: string;
  /** The ritwik's name. */
  rn?: string;
  /** PIN code, district and state. */
  pn?: string;
  dn?: string;
  st?: string;
  /** The initiation date, already formatted by the service. */
  md?: string;
  /** A code of the status catalogue. */
  rs?: number | string;
};

/** What the filter over found members looks at. */
export const filterKeys: (keyof MemberSearchHit)[] = [
  'fn',
  'ln',
  'gfn',
  'gln',
  'add',
  'mk',
  'rn',
  'pn',
  'dn',
  'st',
  'md',
];

/** The parameters of the keyword search, under the service's names. Empty ones aren't sent. */
export type Criteria = {
  firstName?: string;
  middleName?: string;
  lastName?: string;
  guardian_first_name?: string;
  guardian_middle_name?: string;
  guardian_last_name?: string;
  pinCode?: string;
  /** The day of initiation, such as "2024-03-05". */
  mship_date?: string;
  address?: string;
  state_name?: string;
  district_name?: string;
  /** The ritwik's code. */
  rc?: string;
};

/** What the name search looks for. A name that was never typed is absent. */
export type Names = {
  fName?: string;
  lName?: string;
  guardianFirstName?: string;
  guardianLastName?: string;
};

export type NameQuery = Names & {
  /** How names are compared: exactly, by their start, or by any part of them. */
  sType: 'EX' | 'SW' | 'CN';
};
