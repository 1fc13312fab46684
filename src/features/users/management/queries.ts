import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';

import { messageOf, rowsOf, type Answer } from '@/api/answers';
import { getAPI, getData, getRows, patchAPI } from '@/api/client';
import { queryClient } from '@/api/query-client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { allowRefusal } from '@/api/write-checks';
import { compactObject } from '@/common/form';
import { nameOrNumber } from '@/common/input';

import { isWholeArea, type RoleArea } from '../records';
import {
  ALL_LEVELS,
  PANJA_LEVEL,
  type ManagedUser,
  type NewArea,
  type PermissionStatus,
  type UserDetailsRecord,
  type ViewPermission,
  type ViewPermissionGroup,
} from './records';

type UserId = ManagedUser['id'];

export type UserFilter = { search: string; state?: string; district?: string; level: string };

type UsersPage = Answer<unknown> & { pageSize?: number };

/** The users whom the signed-in administrator manages. */
export const useUsers = (applied: Applied<UserFilter>) =>
  usePagedList({
    name: 'users',
    applied,
    load: async ({ search, state, district, level }, page, signal) => {
      const searchInput = nameOrNumber(search);
      const ofLevel = level === ALL_LEVELS ? '' : level;
      const query = compactObject({ page, state, district, searchInput, level: ofLevel });
      const { data, pageSize = 0 } = await getAPI<UsersPage>(URLS.fetchUsersList, {
        query,
        signal,
      });
      const rows = rowsOf<ManagedUser>(data);
      return { rows, last: rows.length < pageSize };
    },
    idOf: ({ id }) => id,
    // Avoids a flicker of skeletons at each letter of a search.
    keepRows: applied.query.search !== '',
  });

/** `refetch` reads a user's row again and passes it to `onFound`. */
export const useUserLook = ({ id, email_id }: ManagedUser, onFound: (user: ManagedUser) => void) =>
  useQuery({
    queryKey: ['managed user', id],
    queryFn: async ({ signal }) => {
      const query = compactObject({ page: 1, searchInput: email_id });
      const asked = { query, signal: allowRefusal(signal) };
      const rows = await getRows<ManagedUser>(URLS.fetchUsersList, asked);
      const found = rows.find((row) => row.id === id);
      if (found) onFound(found);
      return null;
    },
    // With initial data, an error stays until a refetch succeeds.
    initialData: null,
    enabled: false,
    meta: { silent: true },
  });

const readNames = (url: string, signal: AbortSignal) => getRows<string>(url, { signal });

/** The levels at which a user can work, with "ALL LEVEL" in front. */
export const useLevels = () =>
  useQuery({
    queryKey: ['user levels'],
    queryFn: ({ signal }) => readNames(URLS.fetchUsersManageLevels, signal),
    select: (levels) => [ALL_LEVELS, ...levels],
  });

/** The kinds of panja workers, loaded when their field opens. */
export const useWorkerTypes = () =>
  useQuery({
    queryKey: ['worker types'],
    queryFn: ({ signal }) => readNames(URLS.workerRoles, signal),
    enabled: false,
  });

/** The areas in which a user works at one level. */
export function useRoleAreas(id: UserId, level: string) {
  const [turn, setTurn] = useState(0);
  const list = usePagedList({
    name: 'role areas',
    applied: { query: { id, type: level }, turn },
    load: async (query, _, signal) => ({
      rows: await getRows<RoleArea>(URLS.fetchuserRoleLocation, { query, signal }),
      last: true,
    }),
    idOf: ({ durlm_id }) => durlm_id,
  });
  /** Drops the areas, which are stale: if they can't be loaded, a retry is shown instead. */
  const reload = () => setTurn((now) => now + 1);
  return { ...list, reload };
}

export const setActive = async (id: UserId, active: boolean) =>
  messageOf(await patchAPI(URLS.saveManageUserRequest, { path: { id }, body: { verify: active } }));

export const setBlocked = async (id: UserId, blocked: boolean) =>
  messageOf(await patchAPI(URLS.saveManageUserRequest, { path: { id }, body: { block: blocked } }));

/** `level` is the one under which the area is listed. */
export const removeArea = async (userId: UserId, level: string, area: RoleArea) =>
  messageOf(
    await patchAPI(URLS.removeUsersExistingRole, {
      path: { userId },
      body: {
        newLoc_state: isWholeArea(area.durlm_state) ? 'All' : area.durlm_state,
        newLoc_district: isWholeArea(area.durlm_district) ? 'All' : area.durlm_district,
        roleId: level,
        workerType: area.drm_role_name,
      },
    }),
  );

export const addArea = async (userId: UserId, level: string, area: NewArea) =>
  messageOf(
    await patchAPI(URLS.addToNewRole, {
      path: { userId },
      body: {
        newLoc_state: area.state ?? null,
        newLoc_district: area.district ?? null,
        roleId: level,
        workerType: level === PANJA_LEVEL ? area.workerType : null,
      },
    }),
  );

export const fetchDetails = (userId: UserId, signal: AbortSignal) =>
  getData<UserDetailsRecord>(URLS.fetchUsersDetals, { path: { userId }, signal });

export const resetVerification = async (resetId: UserId) =>
  messageOf(await patchAPI(URLS.resetUserVerification, { path: { resetId }, body: {} }));

const permissionsKey = ({ durlm_id }: RoleArea) => ['user permissions', durlm_id];

/** What a user may do in an area, page by page. */
export const usePermissions = (area: RoleArea) =>
  useQuery({
    queryKey: permissionsKey(area),
    queryFn: async ({ signal }) => {
      const query = { id: area.durlm_id };
      const url = URLS.fetchUserRolePermission;
      const groups = await getRows<ViewPermissionGroup>(url, { query, signal });
      return groups.filter(({ view_permissions }) => view_permissions?.length);
    },
    // The panel itself shows a failure. A toast would hide the one that says why a refused change
    // has ended the session.
    meta: { silent: true },
  });

const wholeAsNull = (name: string | null) => (isWholeArea(name) ? null : name);

export async function changePermission(
  area: RoleArea,
  { dupd_id }: ViewPermission,
  status: PermissionStatus,
) {
  const message = messageOf(
    await patchAPI(URLS.permissionActiveAndInactive, {
      path: { permissionId: dupd_id },
      body: {
        active: status === 'Active',
        state: wholeAsNull(area.durlm_state),
        district: wholeAsNull(area.durlm_district),
      },
    }),
  );
  queryClient.setQueryData<ViewPermissionGroup[]>(permissionsKey(area), (groups) =>
    groups?.map((group) => ({
      ...group,
      view_permissions: group.view_permissions.map((permission) =>
        permission.dupd_id === dupd_id ? { ...permission, dupd_status: status } : permission,
      ),
    })),
  );
  return message;
}
