/** One member as the searches find it. */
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
  pn?: string;
  dn?: string;
  st?: string;
  /** The initiation date, written by the service. */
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
