import { addDays, now, today } from '../days';
import type { Dice } from '../dice';
import { notifyMembersLeft } from '../live';
import { Refusal } from '../operation';
import { recordStatuses, statusCode, type Member, type RecordStatus } from '../records';
import { defineRecords, nextId, type Store } from '../store';
import type { User } from '../users';
import { addressOf, isStagnant } from './members';
import { userName } from './staff';

/** What a correction changes in the member's record. */
const correctable = [
  'memStatus',
  'inactiveReason',
  'memberFamilyCode',
  'memCode',
  'memName',
  'memSurname',
  'contactNumber',
  'email',
  'suggestedMemberName',
  'suggestedGuardianName',
  'suggestedRitwikName',
  'suggestedRitwikCode',
  'involvedWorkers',
  'comments',
  'permanentAddressLine1',
  'permanentAddressLine2',
  'permanentPin',
  'permanentPO',
  'permanentDistrict',
  'permanentState',
  'presentAddressLine1',
  'presentAddressLine2',
  'presentPin',
  'presentPO',
  'presentDistrict',
  'presentState',
] as const satisfies (keyof Member)[];

type Filed = Pick<Member, (typeof correctable)[number]>;

/** What a reviewer decided: the record's status from then on. */
type Review = { by: number; at: string; status: RecordStatus; reason?: string };

/** One cycle of a record: a field worker's correction and what the reviewers made of it. */
export type Correction = {
  id: number;
  memberKey: number;
  by: number;
  at: string;
  filed: Filed;
  reviews: Review[];
};

const filedIn = (record: Record<string, unknown>): Filed =>
  Object.fromEntries(
    correctable
      .filter((field) => record[field] !== undefined)
      .map((field) => [field, record[field] === '' ? null : record[field]]),
  );

/** The decisions that lead to each status: the district's, then the super user's. */
const paths: Partial<Record<RecordStatus, RecordStatus[]>> = {
  'DA Reset': ['DA Reset'],
  'DA Approved': ['DA Approved'],
  'DA Rejected': ['DA Rejected'],
  'SU Pending': ['DA Approved', 'SU Pending'],
  'SU Rejected': ['DA Approved', 'SU Rejected'],
  'SU Approved': ['DA Approved', 'SU Approved'],
  'SU Checked': ['DA Approved', 'SU Checked'],
};

const reasons = ['Insufficient address details', 'Wrong PIN code', 'Incorrect landmark'];

function sampleCorrections(store: Store, { pick, chance, upTo }: Dice): Correction[] {
  const samples: Omit<Correction, 'id'>[] = [];
  const superUser = 1;
  const administratorOf = (district?: string | null) =>
    store.users.find(({ level, areas: [area] }) => level === 'da' && area?.district === district);

  for (const member of store.members) {
    const { updatedBy: by, updatedAt, memberKey } = member;
    if (!by || !updatedAt) continue;
    const administrator = administratorOf(addressOf(member).district)?.id ?? superUser;
    const file = (at: string, path: RecordStatus[] = []) =>
      samples.push({
        memberKey,
        by,
        at,
        filed: filedIn(member),
        reviews: path.map((status, turn) => ({
          by: turn ? superUser : administrator,
          at,
          status,
          reason: /Reject/.test(status) ? pick(reasons) : undefined,
        })),
      });
    if (chance(0.12)) {
      file(`${addDays(updatedAt.slice(0, 10), -5 - upTo(40))}T11:00:00.000Z`, ['DA Rejected']);
    }
    file(updatedAt, paths[recordStatuses[member.recordStatus]]);
  }
  return samples
    .sort((one, other) => (one.at < other.at ? -1 : 1))
    .map((correction, index) => ({ id: index + 1, ...correction }));
}

/** All corrections, the oldest first. */
export const corrections = defineRecords('corrections', sampleCorrections);

/** The history of one member's record. */
export const correctionsOf = (store: Store, { memberKey }: Member) =>
  corrections(store).filter((correction) => correction.memberKey === memberKey);

export const outcomeOf = ({ reviews }: Correction): RecordStatus =>
  reviews.at(-1)?.status ?? 'FW Completed';

/** A worker's corrections that are still the last ones of their records. */
export function standingCorrections(store: Store, { id }: User) {
  const last = new Map(corrections(store).map((one) => [one.memberKey, one]));
  return corrections(store).filter((one) => one.by === id && last.get(one.memberKey) === one);
}

const openToItsWorker: RecordStatus[] = ['FW Completed', 'DA Rejected', 'SU Rejected'];

/** A worker may correct stagnant records, and his own corrections if unreviewed or rejected. */
const isOpenTo = ({ id }: User, member: Member) =>
  isStagnant(member) ||
  (member.updatedBy === id && openToItsWorker.includes(recordStatuses[member.recordStatus]));

/** Files a correction. Fields that weren't sent stay as they are. */
export function fileCorrection(
  store: Store,
  user: User,
  member: Member,
  sent: Record<string, unknown>,
) {
  if (!isOpenTo(user, member)) {
    const worker = userName(store, member.updatedBy) ?? 'Somebody';
    throw new Refusal(`${worker} has corrected this record already`, 409);
  }
  const filed = filedIn(sent);
  if (isStagnant(member)) notifyMembersLeft(store, addressOf(member).district, [member.memberKey]);
  const isNewStanding = isStagnant(member) || filed.memStatus !== member.memStatus;
  Object.assign(member, filed, {
    recordStatus: statusCode('FW Completed'),
    updatedBy: user.id,
    updatedAt: now(),
    standingSince: isNewStanding ? today() : member.standingSince,
    migrationReviewed: 0,
    migrated: 0,
  });
  corrections(store).push({
    id: nextId(corrections(store)),
    memberKey: member.memberKey,
    by: user.id,
    at: now(),
    filed,
    reviews: [],
  });
}

/** A reviewer's own changes go into the record, but make no new correction. */
export const amendCorrection = (member: Member, sent: Record<string, unknown>) =>
  void Object.assign(member, filedIn(sent));

const forSuperUsers: RecordStatus[] = ['FW Completed', 'DA Approved', 'SU Pending'];

/** The statuses in which each decision is possible. Only a super user can decide again. */
const decidable: Partial<Record<RecordStatus, RecordStatus[]>> = {
  'DA Approved': ['FW Completed'],
  'DA Rejected': ['FW Completed'],
  'SU Checked': forSuperUsers,
  'SU Approved': [...forSuperUsers, 'SU Checked'],
  'SU Rejected': [...forSuperUsers, 'SU Checked', 'SU Approved'],
};

/** A reviewer's decision on the last correction. A reset record waits for a field worker again. */
export function reviewCorrection(
  store: Store,
  user: User,
  member: Member,
  status: RecordStatus,
  reason?: string,
) {
  const correction = correctionsOf(store, member).at(-1);
  const isOpen =
    status === 'DA Reset'
      ? !isStagnant(member)
      : decidable[status]?.includes(recordStatuses[member.recordStatus]);
  if (!correction || !isOpen) {
    const reviewer = userName(store, correction?.reviews.at(-1)?.by) ?? 'Somebody';
    throw new Refusal(`${reviewer} has reviewed this record already`, 409);
  }
  correction.reviews.push({ by: user.id, at: now(), status, reason });
  member.recordStatus = statusCode(status);
  if (isStagnant(member)) Object.assign(member, { memStatus: 1, standingSince: today() });
}
