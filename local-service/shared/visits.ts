import { daysAgo, now } from '../days';
import { Refusal } from '../operation';
import type { Member } from '../records';
import { defineRecords, nextId, type Store } from '../store';
import type { User } from '../users';
import { addressOf, findMember, isStagnant } from './members';

/** What a visitor may report. With the fifth category he also gives a new address. */
export const feedbackCategories = [
  { code: 1, text: 'Met the member' },
  { code: 2, text: 'Nobody at home' },
  { code: 3, text: 'Member has died' },
  { code: 4, text: 'Doesn’t wish to be visited' },
  { code: 5, text: 'Address changed' },
];

/** What the visitor writes down, with the names that the service gives its fields. */
type VisitReport = {
  /** Codes of `feedbackCategories`, as text. */
  feedbackCategory: string[];
  /** Codes of the workers who came along. */
  accomp_wrk_dtl?: string[];
  contact?: string;
  comments?: string;
  latitude?: string;
  longitude?: string;
  familyCode?: string;
  phlFullName?: string;
  phlMemCode?: string;
  lastIstavrityDate?: string;
  address?: string;
  landmark?: string;
  visitPincode?: string;
  visitDistrict?: string;
  visitState?: string;
};

export type Visit = { id: number; memberKey: number; by: number; at: string; report: VisitReport };

export const visits = defineRecords('visits', (store, { pick, chance, upTo }): Visit[] => {
  const workers = store.users.filter(({ level }) => level === 'fw');
  return store.members
    .filter((member) => isStagnant(member) && chance(0.3))
    .flatMap((member) => {
      const { district } = addressOf(member);
      const here = workers.filter(({ areas: [area] }) => area?.district === district);
      return here.slice(0, 1 + upTo(2)).map(({ id }) => ({ member, by: id }));
    })
    .map(({ member, by }, index) => ({
      id: index + 1,
      memberKey: member.memberKey,
      by,
      at: `${daysAgo(upTo(200))}T10:00:00.000Z`,
      report: {
        feedbackCategory: [String(pick(feedbackCategories).code)],
        accomp_wrk_dtl: chance(0.3) ? [pick(store.workers).code] : [],
        contact: member.contactNumber ?? undefined,
        comments: pick(['CAME IN THE EVENING', 'WILL CALL BACK', 'SPOKE WITH THE SON']),
        latitude: '23.4058',
        longitude: '88.4907',
      },
    }));
});

export const visitsOf = (store: Store, { memberKey }: Member) =>
  visits(store).filter((visit) => visit.memberKey === memberKey);

export const isVisitedBy = (store: Store, user: User, member: Member) =>
  visitsOf(store, member).some(({ by }) => by === user.id);

/** Records a worker's visit to a member. The app lets him record only one, and edit it. */
export function recordVisit(store: Store, user: User, memberKey: unknown, report: VisitReport) {
  const member = findMember(store, memberKey);
  const id = nextId(visits(store));
  visits(store).push({ id, memberKey: member.memberKey, by: user.id, at: now(), report });
}

export function rewriteVisit(store: Store, user: User, memberKey: unknown, report: VisitReport) {
  const own = visitsOf(store, findMember(store, memberKey)).find(({ by }) => by === user.id);
  if (!own) throw new Refusal('You have not visited this member', 404);
  own.report = { ...own.report, ...report };
}
