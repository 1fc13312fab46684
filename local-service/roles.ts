import type { Area } from './areas';
import { actionsOf, permissionsFor, type Grant } from './permissions';

/** Field worker, district administrator, super user. */
export type Level = keyof typeof actionsOf;

type RoleLevel = {
  /** What users of this level may do. */
  like: Level;
  role: string;
  /** The field of a user's record that counts his areas of this level. */
  count: string;
  /** All that he sees, where that isn't the whole menu. */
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

/** The level that goes with where a user works. */
export function usualLevel(like: Level, { state, district }: Area) {
  if (like === 'fw') return 'FIELD LEVEL';
  if (like === 'su' || !state) return 'SPECIAL LEVEL';
  return district ? 'DISTRICT LEVEL' : 'STATE LEVEL';
}

/** A page of administrators alone. */
const ADMINISTRATION = 'Manage User';

/** Reporters read figures and find members, and may do nothing with them. */
const mayDo = ({ like, pages }: RoleLevel) => (pages ? [] : actionsOf[like]);

/** The actions of a role on a page that haven't been taken from it; nothing where it is hidden. */
export function actionsOn({ level, without }: Role, page: string) {
  const known = roleLevels[level];
  if (known.pages && !known.pages.includes(page)) return undefined;
  if (known.like === 'fw' && page === ADMINISTRATION) return undefined;
  return mayDo(known).filter(
    (action) => !without.some((taken) => taken.page === page && taken.action === action),
  );
}

/** An area in which no place lies: an empty list of areas would be the whole country. */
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
