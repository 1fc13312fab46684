import type { ReactElement } from 'react';

import type { QueryParams } from '@/api/request-url';
import type { Area } from '@/shared-views/areas/records';
import type { Scope } from '@/shared-views/areas/trail-to';

import type { Paper } from './paper';

/** How the user came to a place. In some reports, the query parameters depend on it. */
export type Way = 'opened' | 'back' | 'down' | 'applied' | 'switched';

/** What the fields of the filter panel hold. Days are "2024-03-05", or empty. */
export type Filter = {
  /** Undefined until the user picks one. The area on screen counts until then. */
  area?: Area;
  /** For the leaderboard. */
  fromDate: string;
  toDate: string;
  /** For the reach report. */
  start: string;
  end: string;
  roleTypes: string[];
  /** For the user logins. */
  roles: string[];
  userName: string;
  email: string;
  /** For the defaulter dynamics; null once the user has emptied the field. */
  since?: string | null;
  until?: string | null;
};

/** The filter as it is when the statistics open. */
export const noFilter = (): Filter => ({
  fromDate: '',
  toDate: '',
  start: '',
  end: '',
  roleTypes: [],
  roles: [],
  userName: '',
  email: '',
  // The service counts its days in UTC.
  until: new Date().toISOString().slice(0, 10),
});

/** A range of days has both ends or none. */
export function refusalOf({ fromDate, toDate }: Filter) {
  if (fromDate && !toDate) return 'Select to-date';
  return toDate && !fromDate ? 'Select from date' : undefined;
}

/**
 * The filter after a navigation. It applies the draft of the fields, submitted or not, and resets
 * those that don't count at the new place, so that the figures match the fields. Only a typed user
 * name and e-mail address stay, and count again once the filter is applied.
 */
export function filterAfter(way: Way, fields: Filter): Filter {
  const noReach = { roleTypes: [], start: '', end: '' };
  const noDays = { fromDate: '', toDate: '' };
  switch (way) {
    case 'applied':
      return fields.area?.district ? fields : { ...fields, ...noReach };
    case 'opened':
      return { ...fields, ...noReach, ...noDays, area: undefined, roles: [] };
    case 'back':
    case 'down':
    case 'switched':
      return { ...fields, ...noReach, ...(refusalOf(fields) && noDays), area: undefined };
  }
}

/** The workers behind a tapped count. */
export type UserStatus = 'active' | 'inactive';

/** All that the request of a report depends on. */
export type Asked = {
  at: Scope;
  way: Way;
  /** One card for each user of a district, rather than for each of its PIN codes. */
  byUser: boolean;
  /** The applied filter, not its draft. */
  filter: Filter;
  userStatus?: UserStatus;
  /** The user may see all states. */
  everywhere: boolean;
};

export type Page = {
  at: Scope;
  /** The query of the figures on screen. */
  query: QueryParams;
  applied: Filter;
  rightsIn: (area: Area) => string[];
  goDown: (to: Scope, userStatus?: UserStatus) => void;
  /** Opens the report's sheet. */
  open: (row: object) => void;
};

export type FilterField =
  'leaderboardDays' | 'reachDays' | 'roleTypes' | 'dynamicsDays' | 'person' | 'roles';

/** All that makes one report different from the others. */
export type Report<Row extends object> = {
  url: string | ((asked: Asked) => string);
  query(asked: Asked): QueryParams;
  /** Maps the response to the cards' rows, where these need another shape. */
  rowsOf?(answer: object[], asked: Asked): object[];
  card(row: Row, page: Page): ReactElement;
  /** A sheet above the report, with the details of one row. */
  Sheet?(props: { row: Row | null; onClose: () => void }): ReactElement;
  /** The number of lines on a card, from which its skeleton gets its height. */
  lines: number;
  /** The user can't go further down than to a state. */
  endsAtState?: boolean;
  /** The report starts at India, not at "All countries". */
  startsInIndia?: boolean;
  /** The service setting that tells when the figures were refreshed. */
  refreshed?: string;
  /** A district can be seen by user or by PIN code. */
  hasViews?: boolean;
  search?: {
    placeholder: string;
    maxLength?: number;
    /** Opens from an icon, and only for the rows of a district. */
    inDistrict?: boolean;
    find(rows: Row[], text: string): Row[];
  };
  filter?: {
    pin?: 'picked' | 'typed';
    /** The filter has no fields for state and district. */
    withoutArea?: boolean;
    /** Whether the area fields have the short texts. `everywhere`: the user may see all states. */
    hasShortTexts?(everywhere: boolean): boolean;
    fields?(at: Scope, area: Area): FilterField[];
    /** Whether there is something to apply, besides an area. */
    holds?(filter: Filter): boolean;
  };
  paper?: Paper;
};

/** The service setting that holds the first day of the defaulter dynamics. */
export const FIRST_DYNAMICS_DAY = 'DEFAULTER_DYNAMICS_START_DATE';

/** Stands for all states, all districts or all role types. */
export const ALL = 'ALL';
