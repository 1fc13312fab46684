import { formatDate } from '../../src/common/dates';
import { joinNames } from '../../src/common/text';
import { figuresByArea, isSeenBy, type Area, type Figure } from '../areas';
import { addDays, daysAgo, today } from '../days';
import { Refusal } from '../operation';
import { statusCode, type Member, type PhilPerson, type RecordStatus } from '../records';
import { finderBy, type Store } from '../store';
import type { User } from '../users';

const memberBy = finderBy<Member>(({ memberKey }) => memberKey);
const personBy = finderBy<PhilPerson>(({ code }) => code);

/** All records that have this serial number: one or none. */
export function membersWith(store: Store, memberKey: unknown): Member[] {
  const member = memberBy(store.members, memberKey);
  return member ? [member] : [];
}

export function findMember(store: Store, memberKey: unknown): Member {
  const member = memberBy(store.members, memberKey);
  if (!member) throw new Refusal('No member has this serial number', 404);
  return member;
}

/** The phil record of this member. */
export const personOf = (store: Store, { memCode }: Member) =>
  memCode ? personBy(store.philPersons, memCode) : undefined;

/** The phil office doesn't know everybody's surname. */
export const philNameOf = ({ name, surname }: PhilPerson) => joinNames(name, surname);

export const findPerson = (store: Store, code: unknown) => personBy(store.philPersons, code);

export const familyOf = (store: Store, familyCode: unknown) =>
  store.philPersons.filter((person) => person.familyCode === familyCode);

/** Many answers show only a phone number's last digits. The app asks for the full one if needed. */
export const masked = (phone?: string | null) => phone && `XXXXXX${phone.slice(-4)}`;

/** A value that only the service can read. The app sends it back unchanged, with its line break. */
export const sealed = (value = '0') => `${Buffer.from(`kx:${value}`).toString('base64')}\n`;

/** A person of a family, to be picked by the user. */
export const choiceOf = (person: PhilPerson) => ({
  mem_key: person.code,
  mem_name: person.name,
  mem_surname: person.surname,
  mem_family_code: person.familyCode,
  mem_last_transaction_date: formatDate(person.lastOffering) ?? '0',
  enc_mem_key: sealed(person.code),
  enc_last_transaction_date: sealed(person.lastOffering),
});

/** Where a member lives: a correction's address counts before the old one. */
export const addressOf = (member: Member) => ({
  line: member.permanentAddressLine1 ?? member.addressPermanent,
  landmark: member.permanentAddressLine2,
  pin: member.permanentPin ?? member.recommendedPinCode,
  district: member.permanentDistrict ?? member.recommendedDistrict,
  state: member.permanentState ?? member.recommendedState,
});

const has = (...statuses: RecordStatus[]) => {
  const codes = statuses.map(statusCode);
  return ({ recordStatus }: Member) => codes.includes(recordStatus);
};

/** A record that was merged into another one no longer stands for a member. */
export const isMerged = has('Merged');

/** The record still waits for a field worker. Every other member is active or inactive. */
export const isStagnant = has('Not Updated', 'FW In Progress', 'DA Reset', 'FW Pending');

const isUpdated = (member: Member) => !isMerged(member) && !isStagnant(member);
export const isInactive = (member: Member) => isUpdated(member) && member.memStatus === 3;
export const isActive = (member: Member) => isUpdated(member) && member.memStatus !== 3;

/** The members whom a ritwik has initiated. Some of them are neither active nor inactive yet. */
export const initiatedBy = (store: Store, ritwikCode?: string) =>
  store.members.filter(
    (member) => ritwikCode && member.ritwikCode === ritwikCode && !isMerged(member),
  );

/** The members who live both in the area and where the user works. */
export function membersIn(store: Store, user: User, area: Area = {}) {
  const isSeen = isSeenBy(user, area);
  return store.members.filter((member) => !isMerged(member) && isSeen(addressOf(member)));
}

/**
 * A row of figures for each area below the one asked for. The list behind a figure is `membersIn`
 * its area, filtered by the same test.
 */
export const memberFigures = <Name extends string>(
  store: Store,
  user: User,
  area: Area,
  figures: Record<Name, Figure<Member>>,
) => figuresByArea(user, area, membersIn(store, user, area), addressOf, figures);

/** After how many days without an offering a member is a defaulter. */
const LONGEST_PAUSE = 180;

type Lapse = {
  /** The day on which he became a defaulter. */
  since: string;
  /**
   * The day on which he ceased to be one, and why: he made an offering again, the phil office has
   * cleared him, or he is no longer an active member.
   */
  until?: string;
  endedBy?: 'offering' | 'office' | 'standing';
};

/** The last time that a member was a defaulter, which may not be over yet. */
export function lapseOf(store: Store, member: Member): Lapse | undefined {
  const { lastOffering, offeringBefore, clearedOn } = personOf(store, member) ?? {};
  if (!lastOffering || isMerged(member)) return undefined;
  const since = addDays(lastOffering, LONGEST_PAUSE);
  if (since <= today()) {
    if (isActive(member)) {
      return clearedOn ? { since, until: clearedOn, endedBy: 'office' } : { since };
    }
    const { standingSince = '' } = member;
    return standingSince > since ? { since, until: standingSince, endedBy: 'standing' } : undefined;
  }
  const sinceBefore = offeringBefore && addDays(offeringBefore, LONGEST_PAUSE);
  return sinceBefore && sinceBefore < lastOffering
    ? { since: sinceBefore, until: lastOffering, endedBy: 'offering' }
    : undefined;
}

/** An active member whose offerings have stopped. */
export function isDefaulter(store: Store, member: Member) {
  const lapse = lapseOf(store, member);
  return Boolean(lapse && !lapse.until);
}

/** The days after `start`, up to and including `end`. */
export type Period = { start: string; end: string };

/** A report that names no days is about the last year. */
export const periodOf = ({ start = daysAgo(365), end = today() }: Partial<Period>): Period => ({
  start,
  end,
});

const isIn = ({ start, end }: Period, day?: string) =>
  day !== undefined && day > start && day <= end;

const endedBy = (reason: Lapse['endedBy']) => (lapse: Lapse, period: Period) =>
  lapse.endedBy === reason && isIn(period, lapse.until);

/** What can happen to a lapse in a period: it begins, or ends for one of the reasons. */
export const lapseChanges = {
  added: ({ since }: Lapse, period: Period) => isIn(period, since),
  offering: endedBy('offering'),
  office: endedBy('office'),
  standing: endedBy('standing'),
};

export function markDeceased(member: Member) {
  Object.assign(member, { memStatus: 3, inactiveReason: 7, standingSince: today() });
}
