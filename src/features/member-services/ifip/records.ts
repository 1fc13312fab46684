/** A family with those of its members who can be called. */
export type RAZIFamily = {
  familyCode: string;
  totalActiveMembers?: number;
  contactNumber: RAZIContact[];
};

export type RAZIContact = {
  memkey: string;
  /** What the list shows of the number; all of it comes only on request. */
  contactNo?: string | null;
};
