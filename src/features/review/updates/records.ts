import { inOneLine, isRemark, plainSigns } from '@/common/input';
import { PermissionsMapper } from '@/common/permission-names';
import { SU_APPROVED, SU_CHECKED, SU_REJECTED } from '@/shared-views/members/record-status';
import { sameName } from '@/shared-views/people/lists';

type Text = string | null;

type AddressPart = 'AddressLine1' | 'AddressLine2' | 'Pin' | 'PO' | 'District' | 'State';
type WorkerPart =
  'contact_number' | 'email_id' | 'pincode' | 'address' | 'district_name' | 'state_name';

/**
 * One member's record as a field worker has updated it. Keep unknown fields: some decisions send
 * the whole record back, and the service has more fields than these.
 */
export type MemberUnderReview = {
  [Part in AddressPart as `permanent${Part}` | `present${Part}`]?: Text;
} & { [Part in WorkerPart as `fw_${Part}` | `da_${Part}`]?: Text } & {
  /** The serial number. */
  memberKey?: string | number | null;
  fullName?: Text;
  guardianName?: Text;
  ritwikName?: Text;
  /** The member's name in the phil records. */
  philFirstName?: Text;
  philLastName?: Text;
  suggestedMemberName?: Text;
  suggestedGuardianName?: Text;
  suggestedRitwikName?: Text;
  suggestedRitwikCode?: Text;
  /** ACTIVE or INACTIVE. */
  memStatus?: number | null;
  /** A code of the status catalogue. */
  recordStatus?: number | null;
  memberFamilyCode?: Text;
  /** The last offering, as the service writes it. */
  lastIVDate?: Text;
  contactNumber?: Text;
  email?: Text;
  /** The old address. */
  addressPermanent?: Text;
  recommendedPinCode?: Text;
  recommendedDistrict?: Text;
  recommendedState?: Text;
  comments?: Text;
  updatedBy?: Text;
  updatedById?: string | number | null;
  updatedAt?: Text;
  /** How many cycles of update and review the record has been through. */
  updateCount?: number | null;
  reviewedBy?: Text;
  daUpdatedBy?: Text;
  /** Set by the app, not by the service, once the record is decided. */
  isDisabled?: boolean;
  /** What was decided: the card shows it in place of the old status. */
  outcome?: string;
};

/** One earlier cycle of update and review. */
export type UpdateTrailEntry = {
  suRejectedReason?: Text;
  daRejectedReason?: Text;
  mem_comments?: Text;
  phl_mem_name?: Text;
  phl_mem_surname?: Text;
  sug_member_name?: Text;
  sug_guardian_name?: Text;
  sug_ritwiki_name?: Text;
  mem_status?: number | string | null;
  phl_member_code?: Text;
  last_istavrity_date?: Text;
  mem_contact_no?: Text;
  mem_email?: Text;
  mem_address_permanent_line1?: Text;
  mem_address_permanent_line2?: Text;
  mem_perm_pin?: Text;
  mem_perm_po?: Text;
  mem_perm_district_name?: Text;
  mem_perm_state_name?: Text;
  mem_address_present_line1?: Text;
  mem_address_present_line2?: Text;
  mem_present_pin?: Text;
  mem_present_po?: Text;
  mem_present_district_name?: Text;
  mem_present_state_name?: Text;
};

/** What a reviewer may correct. */
export type EditableField =
  | 'suggestedMemberName'
  | 'suggestedGuardianName'
  | 'suggestedRitwikName'
  | `${'permanent' | 'present'}${'AddressLine1' | 'AddressLine2'}`;

/** The record with a correction, or null if the service doesn't accept the text. */
export function corrected(
  copy: MemberUnderReview,
  field: EditableField,
  typed: string,
  record: MemberUnderReview,
) {
  const text = plainSigns(typed);
  if (field !== 'suggestedRitwikName') {
    return isRemark(text, copy[field] ?? '') ? { ...copy, [field]: text } : null;
  }
  // A ritwik's code belongs to his name: another name that was typed, not picked, has none.
  const { suggestedRitwikCode = null } =
    [copy, record].find(({ suggestedRitwikName }) => sameName(suggestedRitwikName ?? '', text)) ??
    {};
  return { ...copy, suggestedRitwikName: text, suggestedRitwikCode };
}

/** Browsers write each line break as "\n", phones leave it as it is stored. */
const breaksAlike = (text: string) => text.replace(/\r\n?/g, '\n');

/**
 * Whether a text is unchanged. Its line breaks may be written in another way, and keyboards put a
 * blank behind each word that they complete.
 */
const isStill = (text: string, stored: unknown) =>
  typeof stored === 'string' && [text, text.trim()].map(breaksAlike).includes(breaksAlike(stored));

/**
 * The corrected record as it is sent. Unchanged fields stay as they are stored, or absent. A
 * changed text is sent without line breaks, which the next worker's form would refuse.
 */
export const asSent = (copy: MemberUnderReview, record: MemberUnderReview) =>
  Object.fromEntries(
    Object.entries(copy).map(([field, value]) => {
      const stored = record[field as keyof MemberUnderReview];
      if ((value ?? '') === (stored ?? '')) return [field, stored];
      if (typeof value !== 'string') return [field, value];
      return [field, isStill(value, stored ?? '') ? stored : inOneLine(value).trim()];
    }),
  ) as MemberUnderReview;

/** Fields that belong together: a ritwik with his code, and each whole address. */
const groups = ['suggestedRitwik', 'permanent', 'present'];
const groupOf = (field: string) => groups.find((name) => field.startsWith(name)) ?? field;

/**
 * Puts the reviewer's corrections on a newer version of the record. Where a colleague has changed
 * the same fields, his values stay.
 */
export function withNewer(
  copy: MemberUnderReview,
  record: MemberUnderReview,
  now: MemberUnderReview,
) {
  const changedIn = (version: MemberUnderReview) => {
    const fields = Object.keys({ ...record, ...version }) as (keyof MemberUnderReview)[];
    const changed = fields.filter((field) => (version[field] ?? '') !== (record[field] ?? ''));
    return new Set(changed.map(groupOf));
  };
  const [corrections, news] = [asSent(copy, record), now].map(changedIn);
  const kept = Object.entries(copy).filter(([field]) => {
    const group = groupOf(field);
    return corrections.has(group) && !news.has(group);
  });
  return { ...now, ...Object.fromEntries(kept) } as MemberUnderReview;
}

const normalizeValue = (value: unknown) => (value === '' ? null : value);

const normalizeObject = (record: object) =>
  Object.fromEntries(
    Object.entries(record).map(([field, value]) => [field, normalizeValue(value)]),
  );

/** An empty text equals null, but an absent field doesn't. */
export const isObjectsEqual = (one: object, other: object) =>
  JSON.stringify(normalizeObject(one)) === JSON.stringify(normalizeObject(other));

const isFinal = ({ recordStatus }: MemberUnderReview) =>
  [SU_REJECTED, SU_APPROVED, SU_CHECKED].includes(Number(recordStatus));

export const isEditable = (record: MemberUnderReview, rights: string[]) =>
  rights.includes(PermissionsMapper.CAN_FW_UPDATE_REVIEW) && !isFinal(record);

/** The decisions on a record, in the order of their buttons. */
export const decisions = {
  check: {
    title: 'Check',
    right: PermissionsMapper.CAN_CHECK,
    notFor: [SU_REJECTED, SU_APPROVED, SU_CHECKED],
    done: 'Updated successfully',
    outcome: 'Checked',
  },
  reset: {
    title: 'Reset data',
    right: PermissionsMapper.CAN_RESET,
    notFor: [],
    done: 'Reset successfully',
    outcome: 'Reset',
  },
  reject: {
    title: 'Reject',
    right: PermissionsMapper.CAN_REJECT,
    notFor: [SU_REJECTED],
    done: 'Rejected successfully',
    outcome: 'Rejected',
  },
  approve: {
    title: 'Approve',
    right: PermissionsMapper.CAN_APPROVE,
    notFor: [SU_REJECTED, SU_APPROVED],
    done: 'Approved successfully',
    outcome: 'Approved',
  },
} as const;

export type Decision = keyof typeof decisions;

/**
 * The decisions that a reviewer can take. Once he has corrected the record, only "Check" is left,
 * as the others don't send his corrections.
 */
export function decisionsOn(record: MemberUnderReview, isEdited: boolean, rights: string[]) {
  if (!record.memberKey) return [];
  return (Object.keys(decisions) as Decision[]).filter((decision) => {
    const { right, notFor } = decisions[decision];
    const isOpen = !(notFor as readonly number[]).includes(Number(record.recordStatus));
    return rights.includes(right) && isOpen && (decision === 'check' || !isEdited);
  });
}

export const rejectReasons = [
  'Member & philanthropy name mismatch',
  'Insufficient address details',
  'Wrong PIN code',
  'Outdated last istavrity date',
  'Incorrect landmark',
  'Spelling mistake in address',
  'Incorrect email address',
];

/** The ticked reasons in the list's order, then the typed comment; empty if there is neither. */
export const reasonText = (ticked: string[], comment: string) =>
  [...rejectReasons.filter((reason) => ticked.includes(reason)), comment.trim()]
    .filter(Boolean)
    .join(', ');
