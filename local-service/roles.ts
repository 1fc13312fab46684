import type { Area } from './areas';
import { actionsOf, permissionsFor, type Grant } from './permissions';

/** Field worker, district administrator, super user. */
export type Level = keyof typeof actionsOf;

type RoleLevel = {
  /** The level whose rights these users have. */
  like: Level;
  role: string;
  /** The field of a user's record that counts his areas of this level. */
  count: string;
  /** The only pages that these users see, if not all those of their level. */
  pages?: string[];
};

/** The levels at which a user can work in an area, in the service's order. */
export const roleLevels: Record<string, RoleLevel> = {
  'STATE LEVEL': { like: 'da', role: 'State Admin', count: 'sa_role_count' },
  'DISTRICT LEVEL': { like: 'da', role: 'District Admin', count: 'da_role_count' },
  'FIELD LEVEL': { like: 'fw', role: 'Field Worker', count: 'fw_role_count' },
  'REPORT LEVEL': {
    like: 'fw',
    role: 'Reporter',
    count: 'ra_role_count',
    pages: ['Statistics', 'Master Search'],
  },
  'SPECIAL LEVEL': { like: 'su', role: 'Super User', count: 'su_role_count' },
  'PR/SPR WORKER': { like: 'fw', role: 'Prati Ritwik', count: 'pr_role_count' },
  'JAJAK WORKER': { like: 'fw', role: 'Jajak', count: 'jk_role_count' },
  'ADHURJYA WORKER': { like: 'fw', role: 'Adhurjya', count: 'adj_role_count' },
  'MANDIR WORKER': { like: 'fw', role: 'Mandir Worker', count: 'mw_role_count' },
  'KX ENTRY USER': { like: 'fw', role: 'KX Entry', count: 'kxu_role_count' },
};

/** One area in which a user works at one level. */
export type Role = Area & {
  id: number;
  /** A key of `roleLevels`. */
  level: string;
  name: string;
  /** What he may not do there, page by page, though others of his level may. */
  without: { page: string; action: string }[];
};

/** The usual level of a user who works in such an area. */
export function usualLevel(like: Level, { state, district }: Area) {
  if (like === 'fw') return 'FIELD LEVEL';
  if (like === 'su' || !state) return 'SPECIAL LEVEL';
  return district ? 'DISTRICT LEVEL' : 'STATE LEVEL';
}

/** A page for administrators only. */
const ADMINISTRATION = 'Manage User';

/** Reporters only read figures and find members, so they have no actions. */
const mayDo = ({ like, pages }: RoleLevel) => (pages ? [] : actionsOf[like]);

/** The actions that a role still has on a page; undefined if the page is hidden. */
export function actionsOn({ level, without }: Role, page: string) {
  const known = roleLevels[level];
  if (known.pages && !known.pages.includes(page)) return undefined;
  if (known.like === 'fw' && page === ADMINISTRATION) return undefined;
  return mayDo(known).filter(
    (action) => !without.some((taken) => taken.page === page && taken.action === action),
  );
}

/** No place lies here. For users without roles: an empty list would mean the whole country. */
const nowhere: Area = { state: 'NOWHERE' };

const levels: Level[] = ['su', 'da', 'fw'];

/** What follows from a user's roles. */
export function rightsOf(roles: Role[]) {
  const grants = roles.map((role): Grant => ({
    area: role,
    actionsOn: (page) => actionsOn(role, page),
  }));
  const areas = roles.map(({ state, district }): Area => ({ state, district }));
  const everywhere = areas.some(({ state }) => !state);
  const held = roles.map(({ level }) => roleLevels[level].like);
  return {
    level: levels.find((level) => held.includes(level)) ?? 'fw',
    areas: everywhere ? [] : areas.length ? areas : [nowhere],
    permissions: permissionsFor(grants),
  };
}

/** The roles as a profile lists them. */
export const roleLocations = (roles: Role[]) =>
  roles.map(({ id, name, state, district }) => ({
    durlm_id: id,
    drm_role_name: name,
    durlm_country: 'INDIA',
    durlm_state: state ?? null,
    durlm_district: district ?? null,
    durlm_status: 'Active',
  }));
