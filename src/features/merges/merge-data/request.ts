import { entryOf, isSame, isSameEntry, type MergeFCEntry } from '../records';
import type { FamilyHistory, MergeForm, SerialHistory } from './records';

/** The list with one more item, unless the same is in it already. */
export const uniquePush = <Item>(
  list: Item[],
  item: Item,
  same: (one: Item, other: Item) => boolean,
) => (list.some((one) => same(one, item)) ? list : [...list, item]);

/** The family codes of which one stays: those that were added, then the primary one so far. */
export const candidatesOf = ({ people }: Pick<MergeForm, 'people'>, { own }: FamilyHistory) =>
  [...people.map(entryOf), ...(own.fc ? [own] : [])].reduce<MergeFCEntry[]>(
    (list, entry) => uniquePush(list, entry, isSameEntry),
    [],
  );

function serialPart({ subject, serials }: MergeForm, history: SerialHistory) {
  const { isPrimary, primaryMemKey = null, merges } = history;
  const into = (isPrimary && primaryMemKey) || subject.serial;
  const mergeRequestMemKeys = uniquePush<string | number>(
    serials.map(({ memberKey }) => memberKey),
    into,
    isSame,
  );
  if (!isPrimary) {
    const { memberCode, familyCode } = subject;
    return { primaryMemKey: null, memberCode, familyCode, mergeRequestMemKeys };
  }
  const primary = merges.find(({ memKey }) => isSame(memKey, primaryMemKey));
  return {
    primaryMemKey: primary ? primaryMemKey : null,
    memberCode: primary?.memberCode ?? '',
    familyCode: primary?.familyCode ?? '',
    mergeRequestMemKeys,
  };
}

function familyPart(form: MergeForm, history: FamilyHistory) {
  const { subject, primary } = form;
  const merged = history.merges.find(({ member_code }) => isSame(member_code, primary?.mc));
  return {
    memKey: merged?.mem_key ?? subject.serial,
    fcData: candidatesOf(form, history).map((entry) => ({
      ...entry,
      isPrimary: isSameEntry(entry, primary),
    })),
  };
}

/**
 * The request as it is sent, made only of what the worker sees. Undefined while nothing was added,
 * or while it isn't clear which family code stays.
 */
export function buildMergeRequest(
  form: MergeForm,
  serials: SerialHistory,
  families: FamilyHistory,
) {
  const { comments } = form;
  const slMergeReqData = form.serials.length ? serialPart(form, serials) : undefined;
  const fcMergeReqData = form.people.length ? familyPart(form, families) : undefined;
  if (!slMergeReqData && !fcMergeReqData) return undefined;
  if (fcMergeReqData && !fcMergeReqData.fcData.some(({ isPrimary }) => isPrimary)) return undefined;
  return { slMergeReqData, fcMergeReqData, comments };
}

export type MergeRequest = NonNullable<ReturnType<typeof buildMergeRequest>>;
