import { now } from '../days';
import type { Dice } from '../dice';
import { statusCode, type Member } from '../records';
import { defineRecords, nextId, type Store } from '../store';
import type { User } from '../users';
import { findMember, isActive, personOf } from './members';

/** What became of a request; the app knows the numbers. */
export const mergeStatus = {
  pending: 1,
  approvedByDistrict: 2,
  rejectedByDistrict: 3,
  approvedBySuperUser: 4,
  rejectedBySuperUser: 5,
  deleted: 6,
} as const;

type Request = {
  id: number;
  /** The serial number of the record into which the other one is merged. */
  into: number;
  by: number;
  at: string;
  comments: string;
  status: (typeof mergeStatus)[keyof typeof mergeStatus];
  reviewedBy?: number;
  reviewedAt?: string;
  reason?: string;
};

/** Another family code of the same person, named by his member code in that family. */
export type FamilyMerge = Request & { memberCode: string; isPrimary?: boolean };

/** Another serial number of the same person. */
export type SerialMerge = Request & {
  memberKey: number;
  source: 'FAMILYCODE' | 'PARTIAL' | 'FWREQUESTED';
};

const isOpen = ({ status }: Request) => status === mergeStatus.pending;

export const isApproved = ({ status }: Request) =>
  status === mergeStatus.approvedByDistrict || status === mergeStatus.approvedBySuperUser;

const requestOf = (member: Member, by: number, index: number) => ({
  id: index + 1,
  into: member.memberKey,
  by,
  at: member.updatedAt ?? now(),
  comments: 'SAME PERSON',
});

/** Every `step`th active member, paired with each of the next two in his district. */
function pairs(store: Store, step: number): [Member, Member][] {
  const active = store.members.filter((member) => isActive(member) && personOf(store, member));
  return active
    .filter((_, index) => index % step === 0)
    .flatMap((member) =>
      active
        .filter(
          (other) =>
            other.memberKey > member.memberKey &&
            other.permanentDistrict === member.permanentDistrict,
        )
        .slice(0, 2)
        .map((twin): [Member, Member] => [member, twin]),
    );
}

const decisions = [
  { status: mergeStatus.approvedByDistrict, reason: 'CHECKED WITH THE FAMILY' },
  { status: mergeStatus.rejectedBySuperUser, reason: 'ANOTHER PERSON OF THE SAME NAME' },
];

export const familyMerges = defineRecords(
  'family merges',
  (store, { pick, chance }: Dice): FamilyMerge[] =>
    pairs(store, 6).map(([member, twin], index) => ({
      // The first user has something of everything, so some requests are his own.
      ...requestOf(member, index % 20 > 1 ? (member.updatedBy ?? 1) : 1, index),
      memberCode: twin.memCode!,
      ...(chance(0.6)
        ? { status: mergeStatus.pending }
        : {
            ...pick(decisions),
            reviewedBy: 1,
            reviewedAt: member.updatedAt,
          }),
    })),
);

export const serialMerges = defineRecords(
  'serial merges',
  (store, { pick }: Dice): SerialMerge[] => {
    const merged = store.members.filter(({ primaryMemKey }) => primaryMemKey);
    return [
      ...merged.map((member) => ({
        pair: [findMember(store, member.primaryMemKey), member],
        status: mergeStatus.approvedBySuperUser,
      })),
      ...pairs(store, 9).map((pair) => ({ pair, status: mergeStatus.pending })),
    ].map(({ pair: [member, other], status }, index) => ({
      ...requestOf(member, member.updatedBy ?? 1, index),
      memberKey: other.memberKey,
      source: pick(['FAMILYCODE', 'FAMILYCODE', 'PARTIAL', 'FWREQUESTED'] as const),
      status,
    }));
  },
);

type Asked<Merge extends Request> = Omit<Merge, 'id' | 'by' | 'at' | 'status'>;

const request = <Merge extends Request>(requests: Merge[], user: User, asked: Asked<Merge>[]) =>
  asked.forEach((one) =>
    requests.push({
      ...one,
      id: nextId(requests),
      by: user.id,
      at: now(),
      status: mergeStatus.pending,
    } as Merge),
  );

export const requestFamilyMerges = (store: Store, user: User, asked: Asked<FamilyMerge>[]) =>
  request(familyMerges(store), user, asked);

export const requestSerialMerges = (store: Store, user: User, asked: Asked<SerialMerge>[]) =>
  request(serialMerges(store), user, asked);

/** Decides those requests that are still open. An approved serial number is merged at once. */
export function reviewMerges(
  store: Store,
  user: User,
  requests: (FamilyMerge | SerialMerge)[],
  isApproved: boolean,
  reason: string,
) {
  const isFinal = user.level === 'su';
  const approved = isFinal ? mergeStatus.approvedBySuperUser : mergeStatus.approvedByDistrict;
  const rejected = isFinal ? mergeStatus.rejectedBySuperUser : mergeStatus.rejectedByDistrict;
  for (const one of requests.filter(isOpen)) {
    Object.assign(one, {
      status: isApproved ? approved : rejected,
      reviewedBy: user.id,
      reviewedAt: now(),
      reason,
    });
    if (isApproved && 'memberKey' in one) {
      const member = findMember(store, one.memberKey);
      Object.assign(member, { recordStatus: statusCode('Merged'), primaryMemKey: one.into });
    }
  }
}
