import { useState } from 'react';

import { showRefusal } from '@/common/toast';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';
import type { AreaScope } from '@/session/permissions';
import { useDistricts } from '@/shared-views/areas/places';
import {
  districtAlong,
  districtsGranted,
  startArea,
  type Area,
} from '@/shared-views/areas/records';
import type { Scope } from '@/shared-views/areas/trail-to';
import { useAfterWrites } from '@/ui/use-after-writes';

import { useReportRows } from './queries';
import {
  ALL,
  FIRST_DYNAMICS_DAY,
  type Asked,
  type Filter,
  type Page,
  type Report,
  type UserStatus,
} from './records';
import { ALL_REPORTS, leaderboard, reports } from './reports';
import { isUserEntries } from './user-entries';

/** What another tab empties. */
const noPicks = {
  area: undefined,
  fromDate: '',
  toDate: '',
  start: '',
  end: '',
  roleTypes: [],
  roles: [],
};

/** What is on screen. Without a place it is the one where the user starts. */
type View = Omit<Asked, 'at' | 'everywhere'> & { tab: string; at?: Scope };

const opened = { at: undefined, way: 'opened', byUser: true, userStatus: undefined } as const;

/** One report at a time: where the user is in it, what its filter holds, its figures. */
export function useReport(tabs: string[]) {
  const { refreshDate } = useSession();
  const [draft, setDraft] = useState<Filter>(() => ({
    ...noPicks,
    userName: '',
    email: '',
    // The service goes by the day in UTC.
    until: new Date().toISOString().slice(0, 10),
  }));
  const [view, setView] = useState<View>({ ...opened, tab: tabs[0], filter: draft });
  const [showsLeaders, setShowsLeaders] = useState(false);

  const { tab } = view;
  const isLeaderboard = showsLeaders && tab === ALL_REPORTS;
  const report = isLeaderboard ? leaderboard : reports[tab];
  const { grant, rightsIn } = useRights(tab);
  const { start, onlyDistrict } = useStart(grant, report, view.at);
  const at = view.at ?? start;

  const firstDay = configValue(refreshDate, FIRST_DYNAMICS_DAY);
  const withFirstDay = (filter: Filter): Filter => ({
    ...filter,
    since: filter.since === undefined && firstDay ? String(firstDay) : filter.since,
  });
  const edited = withFirstDay(draft);

  const askedIn = (next: View): Asked => ({
    ...next,
    at: next.at ?? start,
    filter: withFirstDay(next.filter),
    everywhere: grant.hasAllStates,
  });
  const asked = askedIn(view);
  const request = report && requestFor(report, asked);
  const key = request && keyOf(request);
  const list = useReportRows(tab, request, (answer) => report?.rowsOf?.(answer, asked) ?? answer);
  useAfterWrites(list.renew);
  const panel = usePanel(key, list);

  /** What was already asked for is asked again, and its figures stay until the new ones are there. */
  function show(changes: Partial<View>) {
    const { since, until } = draft;
    const kept = { ...view.filter, area: undefined, since, until };
    const next = { ...view, userStatus: undefined, filter: kept, ...changes };
    const nextKey = report && keyOf(requestFor(report, askedIn(next)));
    if (nextKey === key) list.refresh();
    setView(next);
    return nextKey;
  }

  function goTo(next: Partial<View>, picks: Partial<Filter> = {}) {
    setDraft({ ...draft, ...picks, area: undefined });
    panel.close();
    show(next);
  }

  const goBack = (to: Scope) =>
    goTo(
      { at: to, way: 'back', byUser: Boolean(to.district) },
      { roleTypes: [], start: '', end: '' },
    );

  const goDown = (to: Scope, userStatus?: UserStatus) =>
    goTo({
      at: to,
      way: 'down',
      userStatus,
      byUser: view.byUser || Boolean(to.district && !to.pin),
    });

  const [first] = list.rows;
  /** The answer for a district says by itself which of the two views it is. */
  const byUser = first && at.district && !at.pin ? isUserEntries(first) : view.byUser;

  const area = draft.area ?? {
    state: placeOf(at.state),
    district: placeOf(at.district) ?? onlyDistrict,
  };

  const { pin: pinField, withoutArea, holds } = report?.filter ?? {};
  const takesPin = pinField === 'typed';
  const hasPicks = (!withoutArea && Object.values(area).some(Boolean)) || Boolean(holds?.(edited));

  function apply() {
    const refusal = isLeaderboard && refusalOf(draft);
    if (refusal) {
      showRefusal(refusal);
      return false;
    }
    const { state, district, pin } = area;
    const to = {
      state,
      district: report?.endsAtState ? undefined : district,
      pin: takesPin ? pin : undefined,
    };
    const filter = { ...draft, area };
    setDraft(filter);
    panel.stayUntil(show({ at: to, way: 'applied', byUser, filter }));
    return false;
  }

  return {
    tab,
    report,
    grant,
    at,
    list,
    rightsIn,
    page: {
      at,
      query: request?.query ?? {},
      applied: view.filter,
      draft: edited,
      rightsIn,
      goDown,
    } satisfies Omit<Page, 'open'>,
    goBack,
    chooseTab(next: string) {
      if (next === tab) return;
      const filter = { ...draft, ...noPicks };
      setDraft(filter);
      panel.close();
      setView({ ...opened, tab: next, filter });
    },

    /** "User Wise" rather than "Pincode Wise". */
    byUser,
    switchView: (toUsers: boolean) =>
      toUsers !== byUser && goTo({ way: 'switched', byUser: toUsers }),

    showsLeaders,
    toggleLeaderboard() {
      panel.close();
      setShowsLeaders(!showsLeaders);
    },

    filter: {
      area,
      draft: edited,
      edit: (picks: Partial<Filter>) => setDraft((now) => ({ ...now, ...picks })),
      show: panel.show,
      panel: {
        open: panel.open,
        onClose: panel.close,
        busy: panel.busy,
        onClear: () => setDraft({ ...draft, ...noPicks, area: {} }),
        canClear: hasPicks,
        onSubmit: apply,
        // A PIN code alone would find nothing: the service's rows are those of its district.
        canSubmit: hasPicks && !(takesPin && area.pin && !area.district),
      },
    },
  };
}

const requestFor = (report: Report<object>, asked: Asked) => ({
  url: typeof report.url === 'string' ? report.url : report.url(asked),
  query: report.query(asked),
  // Some answers are narrowed to it on the phone.
  at: asked.at,
});

const keyOf = (request: object) => JSON.stringify(request);

/** The filter's panel. What is applied in it leaves it open until other rows are there. */
function usePanel(key: string | undefined, list: ReturnType<typeof useReportRows>) {
  const [state, setState] = useState<boolean | { until?: string; before: object[] }>(false);
  const isAwaited =
    typeof state === 'object' &&
    state.until === key &&
    (!list.answered || list.rows === state.before);
  return {
    open: state === true || isAwaited,
    busy: isAwaited && (list.loading || list.refreshing),
    show: () => setState(true),
    close: () => setState(false),
    stayUntil: (until?: string) => setState({ until, before: list.rows }),
  };
}

const placeOf = (name?: string) => (name === ALL ? undefined : name);

/** A range of days has both ends or none. */
function refusalOf({ fromDate, toDate }: Filter) {
  if (fromDate && !toDate) return 'Select to-date';
  return toDate && !fromDate ? 'Select from date' : undefined;
}

/** Where the user may see the tab's report, and what he may do in each area. */
function useRights(tab: string) {
  const { loadGlobalStateAndDistrict, getGlobalPermissionFromPage } = useSession();
  const grant = loadGlobalStateAndDistrict(tab, 1, 'Statistics');

  function rightsIn({ state, district }: Area) {
    const within = state ?? (grant.hasAllStates ? undefined : grant.states[0]);
    const only = state && districtAlong(state, districtsGranted(state, grant), 'only');
    return getGlobalPermissionFromPage(tab, 1, 'Statistics', within, district ?? only);
  }
  return { grant, rightsIn };
}

/** Where the user starts: at the only place that he may see, else as far up as he may go. */
function useStart(grant: AreaScope, report: Report<object> | undefined, at?: Scope) {
  const own = startArea(grant);
  const top: Scope = grant.hasAllStates && !report?.startsInIndia ? { allCountries: true } : own;

  const { state, district } = at ?? top;
  const isOpen = state && state !== ALL && !district && !districtsGranted(state, grant).length;
  const { data: districts } = useDistricts(isOpen ? state : undefined);
  /** The district of a state that has no other. */
  const onlyDistrict = districts?.length === 1 ? districts[0] : undefined;

  const below = report?.endsAtState ? undefined : (top.district ?? onlyDistrict);
  return { start: { ...top, district: below }, onlyDistrict };
}
