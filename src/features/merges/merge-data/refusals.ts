import type { ToastMessage } from '@/common/toast';
import type { FamilyCodeMember } from '@/session/records';
import {
  ACTIVE,
  APPROVED,
  DA_RESET,
  FW_COMPLETED,
  FW_PENDING,
  INACTIVE,
  NOT_UPDATED,
} from '@/shared-views/members/record-status';
import type { MemberSearchResult } from '@/shared-views/members/records';

import { entryOf, isOneOf, isRequested, isSame, isSameEntry } from '../records';
import type { FamilyHistory, MergeForm, SerialHistory } from './records';

type Refusal<Item, History> = {
  when: (item: Item, form: MergeForm, history: History) => boolean;
  text: string | ((item: Item) => string);
  /** How long the toast stays, if not for the usual time. */
  ms?: number;
};

/** The user is told the first one that applies. */
export const serialRefusals: Refusal<MemberSearchResult, SerialHistory>[] = [
  {
    when: ({ recordStatus }) =>
      !isOneOf([NOT_UPDATED, FW_COMPLETED, DA_RESET, FW_PENDING, ...APPROVED], recordStatus),
    text: 'Only not updated or approved kx serial number are allowed',
  },
  {
    when: ({ memStatus }, { subject }) =>
      isSame(memStatus, ACTIVE) && isSame(subject.memStatus, INACTIVE),
    text: 'Dikshyarthi status should be same as per preselected DA approved kx serial number',
  },
  {
    when: ({ recordStatus, memStatus, phlMemberCode }, { subject }) =>
      isOneOf([FW_COMPLETED, ...APPROVED], recordStatus) &&
      isSame(memStatus, ACTIVE) &&
      isSame(subject.memStatus, ACTIVE) &&
      String(phlMemberCode ?? '') !== String(subject.memberCode ?? ''),
    text: ({ memberKey }) =>
      `The family code and member code is not matching with the first KX updated sl no.If you want to merge ${memberKey}, reset first`,
  },
  {
    when: ({ memberKey }, _form, { merges }) =>
      merges.some(({ memKey }) => isSame(memKey, memberKey)),
    text: 'The serial number is already merged / requested.',
  },
  {
    when: ({ memberKey }, { subject, serials }, { records }) =>
      isSame(subject.serial, memberKey) ||
      [...records, ...serials].some((record) => isSame(record.memberKey, memberKey)),
    text: 'The serial number already added.',
  },
];

export const personRefusals: Refusal<FamilyCodeMember, FamilyHistory>[] = [
  {
    when: (person, { people }, { own }) =>
      [own, ...people.map(entryOf)].some((entry) => isSameEntry(entry, entryOf(person))),
    text: 'The member has already been added.',
    ms: 2000,
  },
  {
    when: (person, _form, { merges }) => isRequested(person, merges),
    text: 'The member code is already merged / requested.',
  },
];

/** The message for an item that can't be added to a request; undefined if it can. */
export function refusalOf<Item, History>(
  refusals: Refusal<Item, History>[],
  item: Item,
  form: MergeForm,
  history: History,
): ToastMessage | undefined {
  const refusal = refusals.find(({ when }) => when(item, form, history));
  if (!refusal) return undefined;
  const { text, ms = 2500 } = refusal;
  return { type: 'error', text: typeof text === 'function' ? text(item) : text, duration: ms };
}
