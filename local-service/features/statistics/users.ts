import { areaOf, isWithin, type Area } from '../../areas';
import { daysAgo, isBetween } from '../../days';
import { contains, matchesFilter, pageOf } from '../../lists';
import type { Call, Operations } from '../../operation';
import { places } from '../../places';
import type { RecordStatus } from '../../records';
import { corrections, outcomeOf, standingCorrections } from '../../shared/corrections';
import { entries, entriesOf } from '../../shared/entries';
import { addressOf, findMember, initiatedBy, isActive, isInactive } from '../../shared/members';
import { isUnder } from '../../shared/staff';
import { defineRecords, type Store } from '../../store';
import { nameOf, type Level, type User } from '../../users';
import { byLevel } from './levels';

/** When each user signed in last. */
const logins = defineRecords('logins', (store, { upTo }) =>
  store.users.map(({ id }) => ({ userId: id, day: daysAgo(upTo(45)) })),
);

const ACTIVE_DAYS = 30;

const lastLoginOf = (store: Store, { id }: User) =>
  logins(store).find(({ userId }) => userId === id)?.day;

const isAtWork = (store: Store, user: User) =>
  (lastLoginOf(store, user) ?? '') >= daysAgo(ACTIVE_DAYS);

/** Whether a user works in exactly this area. A state's user doesn't count for its districts. */
const worksIn = (area: Area) => (user: User) =>
  area.state
    ? user.areas.some((own) => own.state === area.state && own.district === area.district)
    : !user.areas.length;

function activityReport(call: Call) {
  const { store, user: viewer, query } = call;
  const { uiState: state, uiDistrict: district, roleTypes, userStatus } = query;
  const mayList = (user: User) =>
    isUnder(viewer)(user) && (!roleTypes || [roleTypes].flat().includes(user.profile.role_name));
  const staff = store.users.filter(mayList);

  if (query.showUsers || district) {
    return staff
      .filter(worksIn({ state, district }))
      .filter((user) => !userStatus || isAtWork(store, user) === (userStatus === 'active'))
      .filter(
        (user) =>
          matchesFilter(nameOf(user), query.userName, contains) &&
          matchesFilter(user.email, query.email, contains),
      )
      .map((user) => ({
        userName: nameOf(user),
        email: user.email,
        lastLoginDate: lastLoginOf(store, user),
        family_code: user.profile.family_code,
        roleName: user.profile.role_name,
        WorkerStatus: isAtWork(store, user) ? 'Active' : 'Inactive',
      }));
  }
  const row = (place: object, users: User[]) => {
    const active = users.filter((user) => isAtWork(store, user)).length;
    return { ...place, totalActiveWorkers: active, totalInactiveWorkers: users.length - active };
  };
  const all = { [state ? 'district' : 'state']: 'ALL' };
  return byLevel(call, () => {
    const below = state
      ? Object.keys(places[state] ?? {}).map((name) => ({ state, district: name }))
      : Object.keys(places).map((name) => ({ state: name }));
    return [
      ...below.map((place) =>
        row(
          place,
          staff.filter(({ areas }) => areas.some((area) => isWithin(area, place))),
        ),
      ),
      row({ state, ...all }, staff.filter(worksIn({ state }))),
    ].filter(
      ({ totalActiveWorkers, totalInactiveWorkers }) => totalActiveWorkers + totalInactiveWorkers,
    );
  });
}

const isApproval = (status: RecordStatus) => /Approved|Checked|SU Pending/.test(status);

/** How often a reviewer has decided, and how. */
const effortOf = (deeds: { status?: RecordStatus }[]) => {
  const countOf = (test: (status: RecordStatus) => boolean) =>
    deeds.filter(({ status }) => status && test(status)).length;
  return {
    totalReviewCount: deeds.length,
    approveCount: countOf(isApproval),
    rejectCount: countOf((status) => status.endsWith('Rejected')),
    resetCount: countOf((status) => status === 'DA Reset'),
  };
};

/** Who has corrected or reviewed the most, busiest first; for one user, his work day by day. */
function leaders({ store, user: viewer, query }: Call, level: Level) {
  const { fromDate, toDate, userId } = query;
  const area = areaOf(query);
  const here = corrections(store).filter(({ memberKey }) =>
    isWithin(addressOf(findMember(store, memberKey)), area),
  );
  const deeds: { by: number; at: string; status?: RecordStatus }[] =
    level === 'fw' ? here : here.flatMap(({ reviews }) => reviews);
  const asked = deeds.filter(({ at }) => isBetween(at, fromDate, toDate));

  const rows = store.users
    .filter((user) => user.level === level && matchesFilter(user.id, userId))
    .filter(isUnder(viewer))
    .flatMap((user) => {
      const all = asked.filter(({ by }) => by === user.id);
      const parts = userId
        ? groupBy(all, ({ at }) => at.slice(0, 10))
        : [{ key: undefined, own: all }];
      return parts.map(({ key: updateDate, own }) => ({
        userId: user.id,
        fullName: nameOf(user).toUpperCase(),
        state: user.profile.state_name,
        district: user.profile.district_name,
        updateDate,
        count: own.length,
        ...(level === 'fw' ? { totalUpdateCount: own.length } : effortOf(own)),
      }));
    })
    .filter(({ count }) => count > 0);
  return userId ? rows : rows.sort((one, other) => other.count - one.count);
}

const entryCounts =
  (kind: 'kx' | 'sp') =>
  ({ store, user }: Call) => {
    const modes = entriesOf(store, user, kind).map(({ mode }) => mode);
    const countOf = (asked: string) => modes.filter((mode) => mode === asked).length;
    return { data: [{ onlineAdded: countOf('online'), offlineAdded: countOf('offline') }] };
  };

const totals = (own: ReturnType<typeof entries>) => {
  const countOf = (test: (entry: (typeof own)[number]) => boolean) => own.filter(test).length;
  return {
    kxTotal: countOf(({ kind }) => kind === 'kx'),
    spTotal: countOf(({ kind }) => kind === 'sp'),
    onlineTotal: countOf(({ mode }) => mode === 'online'),
    offlineTotal: countOf(({ mode }) => mode === 'offline'),
  };
};

/** Financial years begin in April. */
function financialYearOf(day: string) {
  const year = Number(day.slice(0, 4)) - (day.slice(5, 7) < '04' ? 1 : 0);
  return `${year}-${year + 1}`;
}

const groupBy = <Item>(items: Item[], keyOf: (item: Item) => string) => {
  const keys = [...new Set(items.map(keyOf))].sort().reverse();
  return keys.map((key) => ({ key, own: items.filter((item) => keyOf(item) === key) }));
};

const certificates: Record<string, [language: string, header: string, content: string]> = {
  EN: [
    'English',
    'Certificate',
    'This is to certify that the worker has initiated the members counted beside this text.',
  ],
  BN: [
    'বাংলা',
    'প্রশংসাপত্র',
    'এতদ্বারা প্রত্যয়ন করা হচ্ছে যে এই কর্মী পাশে উল্লিখিত সদস্যদের দীক্ষা দিয়েছেন।',
  ],
  HI: [
    'हिन्दी',
    'प्रमाणपत्र',
    'प्रमाणित किया जाता है कि इस कार्यकर्ता ने साथ में गिने गए सदस्यों को दीक्षा दी है।',
  ],
};

export const userReportOperations: Operations = {
  'GET v1/reports/user/activity': (call) => ({ data: activityReport(call) }),
  'GET v1/reports/accessible/roles': ({ store }) => ({
    data: [...new Set(store.users.map(({ profile }) => profile.role_name))],
  }),
  'GET v1/reports/leaderBoard/details': (call) => {
    const { filterBy, pageNo, pageSize } = call.query;
    const levels = (['fw', 'da', 'su'] as const).filter((level) =>
      matchesFilter(level, filterBy === 'all' ? '' : filterBy),
    );
    return {
      data: Object.fromEntries(
        levels.map((level) => [
          `${level}LeaderBoard`,
          pageOf(leaders(call, level), pageNo, pageSize),
        ]),
      ),
    };
  },
  'GET v1/reports/fwUpdateStats': ({ store, user }) => {
    const outcomes = standingCorrections(store, user).map(outcomeOf);
    const countOf = (...asked: RecordStatus[]) =>
      outcomes.filter((outcome) => asked.includes(outcome)).length;
    return {
      data: [
        {
          totalUpdated: corrections(store).filter(({ by }) => by === user.id).length,
          totalDARejected: countOf('DA Rejected'),
          totalSURejected: countOf('SU Rejected'),
          totalApproved: countOf('SU Approved', 'SU Checked'),
          pendingReview: countOf('FW Completed', 'DA Approved', 'SU Pending'),
        },
      ],
    };
  },
  'GET v1/reports/oblate/count': entryCounts('kx'),
  'GET v1/reports/sp/count': entryCounts('sp'),

  'POST v1/ritwiks/oblate-statistics': ({ store, body }) => ({
    data: body.ritwikCodes.map(({ rc }: { rc: string }) => {
      const initiated = initiatedBy(store, rc);
      const active = initiated.filter(isActive).length;
      return {
        RitwikName: store.workers.find(({ code }) => code === rc)?.name,
        RitwikCode: rc,
        TotalDiksha: initiated.length,
        TotalActive: active,
        TotalInctive: initiated.filter(isInactive).length,
        ActivePerct: initiated.length ? (active / initiated.length) * 100 : 0,
      };
    }),
  }),
  'GET v1/common/language-codes': () => ({
    data: Object.entries(certificates).map(([langCode, [langName]]) => ({ langCode, langName })),
  }),
  'GET v1/common/worker-cert/content': ({ query }) => {
    const [, certHeader, certContent] = certificates[query.langCode];
    return { data: [{ certHeader, certContent }] };
  },
  'GET v1/member/worker/ritwik/report': ({ store, query }) => {
    const family = store.users.filter(({ profile }) => profile.family_code === query.fc);
    const own = entries(store).filter(({ by }) => family.some(({ id }) => id === by));
    return {
      data: groupBy(own, ({ at }) => financialYearOf(at)).map(({ key, own: year }) => ({
        period: key,
        ...totals(year),
        details: groupBy(year, ({ at }) => at.slice(0, 10)).map(
          ({ key: submitDate, own: day }) => ({
            submitDate,
            ...totals(day),
          }),
        ),
      })),
    };
  },
};
