/** A file that came with a form. */
export type SentFile = { name: string; type: string; bytes: Buffer };

type Text = string | null;
type AddressLine = 'AddressLine1' | 'AddressLine2' | 'Pin' | 'PO' | 'District' | 'State';

/** One member's record, with the names that the service gives its fields. */
export type Member = { [Line in AddressLine as `permanent${Line}` | `present${Line}`]?: Text } & {
  /** The serial number. */
  memberKey: number;
  fullName: string;
  guardianName?: Text;
  ritwikName?: Text;
  ritwikCode?: Text;
  /** The day of initiation, such as "2024-03-05". */
  memberShipDate?: Text;
  contactNumber?: Text;
  email?: Text;

  /** The old address; corrections fill the permanent and the present one. */
  addressPermanent?: Text;
  recommendedPinCode?: Text;
  recommendedDistrict?: Text;
  recommendedState?: Text;

  /** The member's code in the phil records. */
  memCode?: Text;
  memberFamilyCode?: Text;
  memName?: Text;
  memSurname?: Text;

  suggestedMemberName?: Text;
  suggestedGuardianName?: Text;
  suggestedRitwikName?: Text;
  suggestedRitwikCode?: Text;
  involvedWorkers?: unknown[] | null;
  comments?: Text;

  /** 1 not updated, 2 active, 3 inactive. */
  memStatus?: number | null;
  /** 7: deceased. */
  inactiveReason?: number | null;
  /** The status as an index of `recordStatuses`. */
  recordStatus: number;
  /** The user who filed the last correction, and when. */
  updatedBy?: number | null;
  updatedAt?: string;
  /** The day on which he last became active, inactive or stagnant. */
  standingSince?: string;
  /** 1 together with `migrated` 2: in approval. */
  migrationReviewed?: number;
  migrated?: number;
  /** The record that this one was merged into. */
  primaryMemKey?: number;
};

/** A person in the phil records, with or without a member's record. */
export type PhilPerson = {
  code: string;
  familyCode: string;
  name: string;
  surname: Text;
  address: string;
  pin?: string | null;
  state: string;
  district: string;
  contactNumber?: string;
  /** None if he has never made an offering. */
  lastOffering?: string;
  /** The offering before it, if there was a long pause between them. */
  offeringBefore?: string;
  /** The day on which the phil office took him off the list of defaulters. */
  clearedOn?: string;
  /** The user who found no record of this person, and when he filed that. */
  notFoundBy?: number;
  notFoundAt?: string;
  panNo?: string;
  adharNo?: string;
  hasDocumentImage?: boolean;
  /** The photos that came with the numbers. */
  panPhoto?: SentFile;
  adharPhoto?: SentFile;
};

export type Worker = {
  code: string;
  familyCode: string;
  name: string;
  type: string;
  state: string;
  district: string;
  address?: string;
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
] as const;

export type RecordStatus = (typeof recordStatuses)[number];

export const statusCode = (text: RecordStatus) => recordStatuses.indexOf(text);
