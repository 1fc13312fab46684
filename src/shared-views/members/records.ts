/** The full registry record of one member. The service leaves out what it doesn't know. */
export type MemberDetails = {
  /** The member's serial number. */
  memberKey?: string | number;
  updatedByFWName?: string;
  /** Serial numbers linked to this one by merges. */
  memKeysMergeRecords?: (string | number)[] | null;
  /** This serial number is the primary one of its merge. */
  isPrimary?: boolean;
  fullName?: string;
  suggestedMemberName?: string;
  guardianName?: string;
  suggestedGuardianName?: string;
  ritwikName?: string;
  suggestedRitwikiName?: string;
  recordStatus?: number;
  /** 1 not updated, 2 updated as active, 3 updated as inactive. */
  memStatus?: number;
  memberFamilyCode?: string;
  contactNumber?: string;
  email?: string;
  memberShipDate?: string;
  /** The address in the old registry. */
  addressPermanent?: string;
  recommendedPinCode?: string | number;
  recommendedDistrict?: string;
  recommendedState?: string;
  permanentAddressLine1?: string;
  permanentLandmark?: string;
  /** The landmark in records that can be corrected. */
  permanentAddressLine2?: string;
  permanentPin?: string;
  permanentPO?: string;
  permanentDistrict?: string;
  permanentState?: string;
  presentAddressLine1?: string;
  presentLandmark?: string;
  presentAddressLine2?: string;
  presentPin?: string;
  presentPO?: string;
  presentDistrict?: string;
  presentState?: string;
  comments?: string;
  rejectedReasonByDA?: string;
};

/** A member as the search by serial number finds him. */
export type MemberSearchResult = {
  /** The serial number. */
  memberKey: number;
  fullName?: string;
  guardianName?: string;
  permanentAddressLine1?: string | null;
  /** The address of older records. */
  addressPermanent?: string | null;
  /** The initiation date, already formatted by the service. */
  memberShipDate?: string;
  /** A code of the status catalogue. */
  recordStatus?: number | string | null;
  statusDesc?: string;
  /** The user who filed the last correction. */
  updatedBy?: number | string | null;
  /** 1 together with `migrated` 2: in approval. */
  migrationReviewed?: number | null;
  migrated?: number | null;
  /** 2 active, 3 inactive. */
  memStatus?: number | null;
  /** Codes of the member and the family in the philanthropy office's records. */
  phlMemberCode?: string | null;
  memberFamilyCode?: string | null;
  /** The record that this one was merged into. */
  primaryMemKey?: number | string | null;
};

/**
 * A person of a family: how far the update of the member's record has come, and which proofs of
 * identity are on file.
 */
export type FamilyUpdateStatus = {
  /** The member's serial number. */
  mk?: string;
  /** Codes of the person and the family in the phil records. */
  mc?: string;
  fc?: string;
  memberName?: string;
  philName?: string;
  /** The record's status as text, such as "DA Approved". */
  rs?: string | null;
  /** The user who looked in vain for the member's record. */
  ub?: string;
  /** State and district. */
  st?: string;
  dn?: string;
  /** The day of the last Istavrity offering, as the service writes it. */
  lastIvDate?: string;
  contactNo?: string;
  /** Opaque codes, sent back as received. */
  efc?: string;
  emc?: string;
  panNo?: string;
  adharNo?: string;
  /** Whether a PAN or Aadhaar number is on file, and whether an image of either card is. */
  docSubmitted?: boolean;
  docUploaded?: boolean;
  panSubmitted?: boolean;
  adharSubmitted?: boolean;
  panUploaded?: boolean;
  adharUploaded?: boolean;
};
