/** An entry that the worker has made, as a row of his history. Its texts are the service's own. */
type Entry = {
  id?: number | string;
  /** The member's serial number. */
  sn: number | string;
  sts?: string | null;
  fn?: string | null;
  ln?: string | null;
  /** The guardian's first and last name. */
  gfn?: string | null;
  gln?: string | null;
  mob?: number | string | null;
  mode?: string | null;
};

/** A new initiate. */
export type OblateEntry = Entry & {
  familyCode?: number | string | null;
  initdt?: string | null;
  /** The present address. */
  prsadrs?: string | null;
};

/** A member's swastayani. */
export type SPEntry = Entry & {
  /** The permanent address. */
  prmadrs?: string | null;
  /** Where and when the member took the vow. */
  swasplc?: string | null;
  swasdt?: string | null;
  age?: number | string | null;
  /** What was given: swastayani pranami and acharya pranami. */
  kxrnm?: number | string | null;
  aprnm?: number | string | null;
};

/** How many entries of one kind were made: online with the initiate there, offline from paper. */
export type EntryCount = { onlineAdded?: number | string; offlineAdded?: number | string };

/** The query of the entries: a counter, and the applied filter. */
export type EntryQuery = { type?: string; filter: Record<string, string | null> | null };
