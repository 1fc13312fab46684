import type { ReactElement } from 'react';

import type { QueryParams } from '@/api/request-url';
import type { Area } from '@/shared-views/areas/records';
import type { Scope } from '@/shared-views/areas/trail-to';

import type { Paper } from './paper';

/** The navigation that led to a place. Some reports send other query parameters after each. */
export type Way = 'opened' | 'back' | 'down' | 'applied' | 'switched';

/** What the fields of the filter panel hold. Days are "2024-03-05", or empty. */
export type Filter = {
  /** Undefined until the user picks one. The area on screen counts until then. */
  area?: Area;
  /** Of the leaderboard. */
  fromDate: string;
  toDate: string;
  /** Of the reached members. */
  start: string;
  end: string;
  roleTypes: string[];
  /** Of the user logins. */
  roles: string[];
  userName: string;
  email: string;
  /** Of the defaulter dynamics; null once the user has emptied it. */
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
  // The service goes by the day in UTC.
  until: new Date().toISOString().slice(0, 10),
});

/** A range of days has both ends or none. */
export function refusalOf({ fromDate, toDate }: Filter) {
  if (fromDate && !toDate) return 'Select to-date';
  return toDate && !fromDate ? 'Select from date' : undefined;
}

/**
 * The filter after a navigation. It applies the draft of the fields, submitted or not, and resets
 * what doesn't count there, so that the figures match the fields. Only a typed user name and e-mail
 * address stay, and count again once applied.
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

/** For which workers a tapped count stands. */
export type UserStatus = 'active' | 'inactive';

/** All that the request of a report depends on. */
export type Asked = {
  at: Scope;
  way: Way;
  /** One card for each user of a district, rather than for each of its PIN codes. */
  byUser: boolean;
  /** As applied. */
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

/** One report: all in which it differs from the others. */
export type Report<Row extends object> = {
  url: string | ((asked: Asked) => string);
  query(asked: Asked): QueryParams;
  /** Maps the response to the cards' rows, where these need another shape. */
  rowsOf?(answer: object[], asked: Asked): object[];
  card(row: Row, page: Page): ReactElement;
  /** About one row, above the report. */
  Sheet?(props: { row: Row | null; onClose: () => void }): ReactElement;
  /** The number of lines of a card, so that its skeleton is as high. */
  lines: number;
  /** The user goes no further down than to a state. */
  endsAtState?: boolean;
  /** It begins below "All countries". */
  startsInIndia?: boolean;
  /** Which service setting tells the age of the figures. */
  refreshed?: string;
  /** A district can be seen by user or by PIN code. */
  hasViews?: boolean;
  search?: {
    placeholder: string;
    maxLength?: number;
    /** Opens with an icon, for the rows of a district alone. */
    inDistrict?: boolean;
    find(rows: Row[], text: string): Row[];
  };
  filter?: {
    pin?: 'picked' | 'typed';
    /** Neither state nor district. */
    withoutArea?: boolean;
    /** Whether its state and district have the short texts; some only for who sees all states. */
    hasShortTexts?(everywhere: boolean): boolean;
    fields?(at: Scope, area: Area): FilterField[];
    /** Whether there is something to apply, besides an area. */
    holds?(filter: Filter): boolean;
  };
  paper?: Paper;
};

/** The setting that tells since when the defaulter dynamics are known. */
export const FIRST_DYNAMICS_DAY = 'DEFAULTER_DYNAMICS_START_DATE';

/** In place of a state or a district it stands for all of them. */
export const ALL = 'ALL';
