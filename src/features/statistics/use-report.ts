import { useState } from 'react';

import { PIN_LENGTH } from '@/common/input';
import { showError } from '@/common/toast';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';
import type { AreaScope } from '@/session/permissions';
import { useDistricts } from '@/shared-views/areas/places';
import {
  districtsGranted,
  pickDefaultDistrict,
  startArea,
  type Area,
} from '@/shared-views/areas/records';
import type { Scope } from '@/shared-views/areas/trail-to';

import { useReportRows } from './queries';
import {
  ALL,
  filterAfter,
  FIRST_DYNAMICS_DAY,
  noFilter,
  refusalOf,
  type Asked,
  type Filter,
  type Page,
  type Report,
  type UserStatus,
} from './records';
import { ALL_REPORTS, leaderboard, reports } from './reports';
import { isUserEntries } from './user-entries';

/** What is on screen. `at` is undefined until the user leaves the place where he starts. */
type View = Omit<Asked, 'at' | 'everywhere'> & { tab: string; at?: Scope };

const opened = { at: undefined, way: 'opened', byUser: true, userStatus: undefined } as const;

/** The report on screen: its area, its filter and its figures. */
export function useReport(tabs: string[]) {
  const { refreshDate } = useSession();
  const [view, setView] = useState<View>(() => ({ ...opened, tab: tabs[0], filter: noFilter() }));
  /** The filter's fields. The next navigation applies them. */
  const [draft, setDraft] = useState(view.filter);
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
  const panel = usePanel(key, list);

  /**
   * Navigates within the report. If that doesn't change the query key, the figures are refetched,
   * and the old ones stay on screen meanwhile.
   */
  function move(to: Pick<View, 'way'> & Partial<View>, fields = draft) {
    const filter = filterAfter(to.way, fields);
    const next = { ...view, userStatus: undefined, ...to, filter };
    const nextKey = report && keyOf(requestFor(report, askedIn(next)));
    if (nextKey === key) list.refresh();
    setDraft(filter);
    setView(next);
    if (to.way === 'applied') panel.stayUntil(nextKey);
    else panel.close();
  }

  const [first] = list.rows;
  /** Derived from the rows: a stale view would draw them with the wrong cards. */
  const byUser = first && at.district && !at.pin ? isUserEntries(first) : view.byUser;

  const area = draft.area ?? {
    state: placeOf(at.state),
    district: placeOf(at.district) ?? onlyDistrict,
  };

  const { pin: pinField, withoutArea, holds = () => false } = report?.filter ?? {};
  const takesPin = pinField === 'typed';
  const hasPicks =
    (!withoutArea && Boolean(area.state || area.district || area.pin)) || holds(edited);

  function apply() {
    const refusal = isLeaderboard && refusalOf(draft);
    if (refusal) {
      showError(refusal);
      return false;
    }
    // Without a state, the filter must not lead above the user's own start.
    const picked = area.state ? area : startArea(grant);
    const to = {
      state: picked.state,
      district: report?.endsAtState ? undefined : picked.district,
      pin: takesPin ? picked.pin : undefined,
    };
    move(
      { at: withoutArea ? { ...at, allCountries: undefined } : to, way: 'applied', byUser },
      { ...draft, area: picked },
    );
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
      applied: asked.filter,
      rightsIn,
      goDown: (to: Scope, userStatus?: UserStatus) =>
        move({
          at: to,
          way: 'down',
          userStatus,
          byUser: view.byUser || Boolean(to.district && !to.pin),
        }),
    } satisfies Omit<Page, 'open'>,
    goBack: (to: Scope) => move({ at: to, way: 'back', byUser: Boolean(to.district) }),
    chooseTab(next: string) {
      if (next === tab) return;
      const filter = filterAfter('opened', draft);
      setDraft(filter);
      panel.close();
      setView({ ...opened, tab: next, filter });
    },

    /** "User Wise" rather than "Pincode Wise". */
    byUser,
    switchView: (toUsers: boolean) =>
      toUsers !== byUser && move({ way: 'switched', byUser: toUsers }),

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
        onClear: () => setDraft({ ...filterAfter('opened', draft), area: {} }),
        canClear: hasPicks,
        onSubmit: apply,
        // An emptied filter can be applied, too. A PIN code has to be complete and needs its
        // district: the service only sends the rows of a district.
        canSubmit:
          (hasPicks || holds(asked.filter)) &&
          !(takesPin && area.pin && !(area.district && area.pin.length === PIN_LENGTH)),
      },
    },
  };
}

const requestFor = (report: Report<object>, asked: Asked) => ({
  url: typeof report.url === 'string' ? report.url : report.url(asked),
  query: report.query(asked),
  // Part of the query key, as some responses are filtered by it on the phone.
  at: asked.at,
});

const keyOf = (request: object) => JSON.stringify(request);

/** The filter's panel. After a submit it stays open until the new rows have loaded. */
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

/** Where the user may see the tab's report, and what he may do in each area. */
function useRights(tab: string) {
  const { loadGlobalStateAndDistrict, getGlobalPermissionFromPage } = useSession();
  const grant = loadGlobalStateAndDistrict(tab, 1, 'Statistics');

  function rightsIn({ state, district }: Area) {
    const within = state ?? (grant.hasAllStates ? undefined : grant.states[0]);
    const only = state && pickDefaultDistrict(state, districtsGranted(state, grant), 'only');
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
  /** The district of a state that has only one. */
  const onlyDistrict = districts?.length === 1 ? districts[0] : undefined;

  const below = report?.endsAtState ? undefined : (top.district ?? onlyDistrict);
  return { start: { ...top, district: below }, onlyDistrict };
}
