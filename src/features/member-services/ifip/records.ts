/** A family with those of its members who can be called. */
export type RAZIFamily = {
  familyCode: string;
  totalActiveMembers?: number;
  contactNumber: RAZIContact[];
};

export type RAZIContact = {
  memkey: string;
  /** The part of the number that the list shows; the full one comes only on request. */
  contactNo?: string | null;
};
