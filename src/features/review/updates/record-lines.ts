import { deepEqual } from '@/common/form';
import { ACTIVE, updatedAs } from '@/shared-views/members/record-status';

import type { EditableField, MemberUnderReview, UpdateTrailEntry } from './records';

type Value = string | number | null | undefined;

/** One value of a record that is shown in full. */
export type Line = {
  label: string;
  value: Value;
  /** The registry's value. Where the two differ, they show side by side. */
  before?: Value;
  /** The field that a reviewer can correct here. */
  field?: EditableField;
  placeholder?: string;
  /** A family code, which leads to its members. */
  family?: boolean;
};

export type RecordSection = { title: string; lines: Line[] };

const plain = (value: Value) =>
  String(value ?? '')
    .trim()
    .replace(/\s+/g, ' ')
    .toLowerCase();

/** Whether the worker's value differs from the registry's. */
export const isChanged = ({ value, before }: Line) =>
  before !== undefined && plain(value) !== '' && plain(value) !== plain(before);

const philName = (first: Value, last: Value) => first && [first, last].filter(Boolean).join(' ');

const addressLabels = [
  'House No./Street/Village',
  'Landmark',
  'Pincode',
  'Post Office',
  'District',
  'State',
];

const addressLines = (parts: Omit<Line, 'label'>[]): Line[] =>
  parts.map((part, index) => ({ label: addressLabels[index], ...part }));

/** An address as the worker wrote it. The registry has only a permanent one to compare it with. */
const newAddress = (record: MemberUnderReview, kind: 'permanent' | 'present') => {
  const old = (value: Value) => (kind === 'permanent' ? (value ?? null) : undefined);
  return addressLines([
    {
      value: record[`${kind}AddressLine1`],
      before: old(record.addressPermanent),
      field: `${kind}AddressLine1`,
      placeholder: `Edit ${kind} address`,
    },
    {
      value: record[`${kind}AddressLine2`],
      field: `${kind}AddressLine2`,
      placeholder: `Edit ${kind} landmark`,
    },
    { value: record[`${kind}Pin`], before: old(record.recommendedPinCode) },
    { value: record[`${kind}PO`] },
    { value: record[`${kind}District`], before: old(record.recommendedDistrict) },
    { value: record[`${kind}State`], before: old(record.recommendedState) },
  ]);
};

/** A record under review: what a field worker wrote, beside what the registry has. */
export const recordSections = (record: MemberUnderReview): RecordSection[] => [
  {
    title: 'Personal Information:',
    lines: [
      { label: 'Member Name', value: record.fullName },
      {
        label: 'Philanthropy Name',
        value: philName(record.philFirstName, record.philLastName),
      },
      {
        label: 'Suggested Member Name',
        value: record.suggestedMemberName,
        before: record.fullName ?? null,
        field: 'suggestedMemberName',
        placeholder: 'Edit suggested member name',
      },
      { label: "Father/Husband's Name", value: record.guardianName },
      {
        label: 'Suggested Guardian Name',
        value: record.suggestedGuardianName,
        before: record.guardianName ?? null,
        field: 'suggestedGuardianName',
        placeholder: 'Edit suggested guardian name',
      },
      { label: 'Ritwik Name', value: record.ritwikName },
      {
        label: 'Suggested Ritwik Name',
        value: record.suggestedRitwikName,
        before: record.ritwikName ?? null,
        field: 'suggestedRitwikName',
        placeholder: 'Edit suggested ritwik name',
      },
    ],
  },
  {
    title: 'Initiation Information:',
    lines: [
      { label: 'Dikshyarthi Status', value: updatedAs[String(record.memStatus)] ?? 'NA' },
      { label: 'Family Code', value: record.memberFamilyCode, family: true },
      { label: 'Last Istavriti Date', value: record.lastIVDate },
      { label: 'Contact Number', value: record.contactNumber },
      { label: 'Email Address', value: record.email },
    ],
  },
  {
    title: 'Old Address :',
    lines: [
      { label: 'House No./Street/Village', value: record.addressPermanent },
      { label: 'Pincode', value: record.recommendedPinCode },
      { label: 'District', value: record.recommendedDistrict },
      { label: 'State', value: record.recommendedState },
    ],
  },
  { title: 'Permanent Address:', lines: newAddress(record, 'permanent') },
  { title: 'Present Address:', lines: newAddress(record, 'present') },
  { title: 'Summary :', lines: [{ label: 'Comments', value: record.comments }] },
];

const versionOf = (record: MemberUnderReview) => [
  record.recordStatus,
  record.updatedAt,
  recordSections(record),
];

/**
 * Whether two responses hold the same version of a record. If not, someone has edited or reviewed
 * it in between.
 */
export const isSameVersion = (one: MemberUnderReview, other: MemberUnderReview) =>
  deepEqual(versionOf(one), versionOf(other));

/** An earlier cycle of updates. Names from the registry are the same in each cycle. */
export const cycleSections = (
  cycle: UpdateTrailEntry,
  record: MemberUnderReview,
): RecordSection[] => [
  {
    title: 'Sumamry:',
    lines: [
      { label: 'SU Rejected Reason', value: cycle.suRejectedReason },
      { label: 'DA Rejected Reason', value: cycle.daRejectedReason },
      { label: 'FW Comments', value: cycle.mem_comments },
    ],
  },
  {
    title: 'Personal Information:',
    lines: [
      { label: 'Member Name', value: record.fullName },
      { label: "Father/Husband's Name", value: record.guardianName },
      { label: 'Ritwik Name', value: record.ritwikName },
      { label: 'Philanthropy Name', value: philName(cycle.phl_mem_name, cycle.phl_mem_surname) },
      { label: 'Suggested Member Name', value: cycle.sug_member_name },
      { label: 'Suggested Guardian Name', value: cycle.sug_guardian_name },
      { label: 'Suggested Ritwik Name', value: cycle.sug_ritwiki_name },
    ],
  },
  {
    title: 'Initiation Information:',
    lines: [
      {
        label: 'Dikshyarthi Status',
        value: Number(cycle.mem_status) === ACTIVE ? 'Active' : 'Inactive',
      },
      { label: 'Family Code', value: cycle.phl_member_code },
      { label: 'Last Istavriti Date', value: cycle.last_istavrity_date },
      { label: 'Contact Number', value: cycle.mem_contact_no },
      { label: 'Email Address', value: cycle.mem_email },
    ],
  },
  {
    title: 'Permanent Address:',
    lines: addressLines([
      { value: cycle.mem_address_permanent_line1 },
      { value: cycle.mem_address_permanent_line2 },
      { value: cycle.mem_perm_pin },
      { value: cycle.mem_perm_po },
      { value: cycle.mem_perm_district_name },
      { value: cycle.mem_perm_state_name },
    ]),
  },
  {
    title: 'Present Address:',
    lines: addressLines([
      { value: cycle.mem_address_present_line1 },
      { value: cycle.mem_address_present_line2 },
      { value: cycle.mem_present_pin },
      { value: cycle.mem_present_po },
      { value: cycle.mem_present_district_name },
      { value: cycle.mem_present_state_name },
    ]),
  },
];
