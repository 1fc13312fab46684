/** The full registry record of one member. The service leaves out what it doesn't know. */
export type MemberDetails = {
  /** The member's serial number. */
  memberKey?: string | number;
  updatedByFWName?: string;
  /** Serial numbers linked to this one by merges. */
  memKeysMergeRecords?: (string | number)[];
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
  recommendedPinCode?: string;
  recommendedDistrict?: string;
  recommendedState?: string;
  permanentAddressLine1?: string;
  permanentLandmark?: string;
  permanentPin?: string;
  permanentPO?: string;
  permanentDistrict?: string;
  permanentState?: string;
  presentAddressLine1?: string;
  presentLandmark?: string;
  presentPin?: string;
  presentPO?: string;
  presentDistrict?: string;
  presentState?: string;
  comments?: string;
  rejectedReasonByDA?: string;
};
