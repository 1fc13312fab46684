import type { PageInPlace } from '@/session/permissions';
import type { FieldWorker } from '@/shared-views/areas/places';
import type { Area } from '@/shared-views/areas/records';

/** A member as the philanthropy office knows him. Any field but the id may be empty. */
export type PhilRecord = {
  /** The phil member code, by which every request names the record. */
  id: number;
  mNm?: string | null;
  /** The KX serial number that was matched to the record. */
  serialNo?: string | null;
  fc?: string | null;
  /** The ritwik; empty for a person who was never initiated. */
  rNm?: string | null;
  addr?: string | null;
  pin?: string | null;
  contact?: string | null;
  /** The name of the field worker who has the record. */
  assignedFwId?: string | null;
  /** The day of the last offering, as the service writes it. */
  livDate?: string | null;

  /** The user has opened the search for its member, so it can be assigned. */
  enable?: boolean;
  /** It was assigned on this screen. */
  isAssigned?: boolean;
};

/** A record, and the area in whose lists it is. */
export type RecordInArea = { record: PhilRecord; area: Area };

export type Correction = Pick<PhilRecord, 'serialNo' | 'contact' | 'addr'>;

/** What the user has changed in a record's form. `wrongSerial` is a serial number he removed. */
export type Changes = { contact?: string; addr?: string; wrongSerial?: string };

/** The record with these changes. If another serial number has replaced the wrong one, it stays. */
export const corrected = (record: PhilRecord, changes: Changes) => ({
  serialNo: record.serialNo === changes.wrongSerial ? '' : (record.serialNo ?? ''),
  // The service may send a number, for which a text field on a phone would stay empty.
  contact: changes.contact ?? String(record.contact ?? ''),
  addr: changes.addr ?? String(record.addr ?? ''),
});

/** A message if a colleague has matched the record since it was listed. */
export const matchedSince = (listed: PhilRecord, { serialNo }: PhilRecord) =>
  serialNo && String(serialNo) !== String(listed.serialNo)
    ? `This record has been matched with ${serialNo} meanwhile`
    : undefined;

/** A message if the record was given to a worker since it was listed. */
export const givenSince = (listed: PhilRecord, { assignedFwId }: PhilRecord) =>
  assignedFwId && assignedFwId !== listed.assignedFwId
    ? `This record has been given to ${assignedFwId} meanwhile`
    : undefined;

/** A record or a wishlist that is to be given to a worker of the area. */
export type Handover<Subject> = { subject: Subject; worker: FieldWorker; area: Area };

/** A worker's own list of phil records. */
export type PhilWishlist = {
  id: number;
  title: string;
  item_count?: number;
  createdDate?: string | null;
  /** "P" while another worker is asked to take it over. */
  status?: string | null;
  /** That worker. */
  transferredToName?: string | null;
};

/** Whether a wishlist is offered to another worker. Until he answers, it can't be changed. */
export const isOffered = ({ status }: PhilWishlist) => status === 'P';

/** A wishlist that another worker wants to hand over to the user. */
export type WishlistTransferRequest = {
  id: number;
  title: string;
  transferedBy?: string | null;
  transferedById: number;
};

/** A file name made from a title: only its letters, digits and blanks are kept. */
export const fileNameOf = (title: string) =>
  title.replace(/[^A-Za-z0-9\s]/g, '').trim() || 'Wishlist';

/** What the fields for an area are called on these screens. */
export const areaTexts = {
  state: 'Select state',
  noState: 'Select',
  district: 'Select district',
  noDistrict: 'Select district',
  stateFirst: 'Select a state first',
};

/** The page whose rights decide what the user may do with the records he works on. */
export const assignedPage = (area: Area): PageInPlace => [
  'Assigned List',
  2,
  ['KX 2.0', 'Find Details'],
  area.state,
  area.district,
];
