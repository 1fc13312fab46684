import { formatDate } from '@/common/dates';
import type { FamilyCodeMember } from '@/session/records';
import { mergeStatus } from '@/shared-views/members/merge-status';

type Text = string | null;

/** A serial number, family code or person's code. The service sends it as a text or a number. */
export type Code = string | number | null;

export const SERIAL_LENGTH = 10;

export const COPIED = 'Copied';

const textOf = (code?: Code) => String(code ?? '').trim();

/** Absent codes are never the same. */
export const isSame = (one?: Code, other?: Code) =>
  textOf(one) !== '' && textOf(one) === textOf(other);

export const isOneOf = (codes: number[], code?: Code) => codes.some((one) => isSame(one, code));

/** A person in the philanthropy office's records. `FamilyCodeMember` has other field names. */
type PhilFields = {
  phl_mem_name?: Text;
  phl_mem_surname?: Text;
  last_istavrity_date?: Text;
};

/** A family code that somebody has asked to merge into a member's record. */
export type MergeFCRow = PhilFields & {
  family_code?: Code;
  member_code?: Code;
  record_status?: Code;
  isRejected?: Code;
  /** The id of the worker who asked for it. */
  fw_updated_by?: Code;
  rejectedReason?: Text;
};

/** A family code that was merged into a member's record, or is to be. */
export type FamilyCodeMerge = PhilFields & {
  /** 1 marks the primary one. */
  primary_flag?: Code;
  mem_key?: Code;
  family_code?: Code;
  member_code?: Code;
  record_status?: Code;
  requestorName?: Text;
};

/** What the service knows of a serial number into which family codes may be merged. */
export type MergeEligibility = {
  memberDetails?: PhilFields & {
    mem_key?: Code;
    mem_full_name?: Text;
    mem_guardian_name?: Text;
    mem_ritwiki_name?: Text;
    updated_by_fw?: Text;
    mem_family_code?: Code;
  };
  FCdata?: MergeFCRow[] | null;
  prevFCMergedata?: FamilyCodeMerge[] | null;
  kxMemkeyUpdateDetails?: PhilFields & {
    mem_family_code?: Code;
    mem_full_name?: Text;
    phl_member_code?: Code;
  };
};

/** A person in a family who is this member, as a request names him. */
export type MergeFCEntry = {
  fc?: Code;
  mc?: Code;
  memName?: Text;
  sn?: Text;
  lastIVDate?: Code;
};

/** The same person under the same family code. For some members only the family code is known. */
export const isSameEntry = (one: MergeFCEntry, other?: MergeFCEntry) =>
  isSame(one.fc, other?.fc) && textOf(one.mc) === textOf(other?.mc);

export const entryOf = (person: FamilyCodeMember): MergeFCEntry => ({
  fc: person.mem_family_code,
  mc: person.mem_key,
  memName: person.mem_name,
  sn: person.mem_surname || '',
  lastIVDate: person.mem_last_transaction_date,
});

/** The day of the last offering, which some responses send formatted; undefined without one. */
export const offeringDay = (day?: Code) =>
  !day || isSame(day, 0) ? undefined : (formatDate(day) ?? String(day));

/** Name and surname in the philanthropy office's records. */
export const philName = ({ phl_mem_name, phl_mem_surname }: PhilFields) =>
  `${phl_mem_name || '--'} ${phl_mem_surname || '--'}`;

/** Pending or merged. What was rejected or deleted can be asked for again. */
export const isRequested = ({ mem_key }: FamilyCodeMember, rows: MergeFCRow[]) =>
  rows.some(
    ({ member_code, record_status }) =>
      isSame(member_code, mem_key) &&
      ['Pending', 'Merged'].includes(mergeStatus(record_status).outcome),
  );
