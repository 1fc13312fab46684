import { createContext, useContext, useEffect, useState, type ReactNode } from 'react';

import { reportFailure } from '@/api/failures';
import { clearAllCache } from '@/api/query-client';
import { onTokenDue, onTokenRefused, storeTokens } from '@/api/token';
import { navigate } from '@/common/navigation';
import { setItem } from '@/platform/key-value';

import { restructuredPermissionsV3 } from './menu';
import {
  getGlobalPermissionFromPage,
  getPermissions,
  loadGlobalStateAndDistrict,
  loadMenuTabs,
  loadStateAndDistrict,
  type PageAddress,
  type PageInPlace,
} from './permissions';
import type {
  AddressAttribute,
  ConfigEntry,
  PermissionTree,
  SignInResult,
  StatusCatalogEntry,
  UserInfo,
} from './records';
import { requestSignIn, TRY_AGAIN } from './sign-in-request';
import { clearSession, forceLogout } from './sign-out';
import { refreshAccessToken } from './token-renewal';

const SIGN_IN_FAILURE_MS = 3000;

/** The session's state, in memory only. */
function useSessionState() {
  const [userInfo, setUserInfo] = useState<UserInfo | null>(null);
  const [refreshDate, setRefreshdate] = useState<ConfigEntry[]>([]);
  const [catalog, setCataLogue] = useState<StatusCatalogEntry[] | null>(null);
  const [attributesDetails, setAttributesDetails] = useState<AddressAttribute[] | null>(null);
  const [permissionTree, setPermissionTree] = useState<PermissionTree>({});
  const [pendingResetPassword, setPendingResetPassword] = useState<string | null>(null);

  /** One user's data must not reach the next user. */
  function forgetUser() {
    setUserInfo(null);
    clearAllCache();
  }

  async function startSession({ accessToken = '', ...user }: SignInResult) {
    if (!(await storeTokens(accessToken))) throw new Error(TRY_AGAIN);
    // Sign-in goes on if the phone has no room for this: nothing reads it back.
    await setItem('userInfo', JSON.stringify(user)).catch(() => {});
    forgetUser();
    setPermissionTree(user.permissionsV3 ?? {});
    navigate('App');
  }

  /**
   * Signs in, or opens the further step that the service asks for; true when the session has
   * started. It reports its failures itself.
   */
  async function login(email: string, password: string): Promise<boolean> {
    try {
      const result = await requestSignIn(email, password);
      if (result.forcePwdReset) {
        // In memory only: the code screen needs it to ask for another code.
        setPendingResetPassword(password);
        navigate('VerifyOTP', { data: { ...result, email } });
      } else if (result.requiredFamilyCode) {
        navigate('VerifyFCscreen', { data: { sessionId: result.sessionId } });
      } else if (result.requiredVerifiedEmail) {
        navigate('RoleMergescreen', { data: result });
      } else {
        await startSession(result);
        return true;
      }
    } catch (error) {
      reportFailure(error, { toastMs: SIGN_IN_FAILURE_MS });
    }
    return false;
  }

  return {
    userInfo,
    setUserInfo,
    /** The server's settings; their values are read by name, see `config-values`. */
    refreshDate,
    setRefreshdate,
    catalog,
    setCataLogue,
    attributesDetails,
    setAttributesDetails,
    /** The password of a user who must choose a new one before the session starts. */
    pendingResetPassword,
    clearPendingResetPassword: () => setPendingResetPassword(null),
    login,
    forgetUser,

    // What the user may see and do
    renderMenuFromPermissionV3: restructuredPermissionsV3(permissionTree),
    loadMenuTabs: (...page: PageAddress) => loadMenuTabs(permissionTree, ...page),
    getGlobalPermissionFromPage: (...page: PageInPlace) =>
      getGlobalPermissionFromPage(permissionTree, ...page),
    loadStateAndDistrict: (...page: PageAddress) => loadStateAndDistrict(permissionTree, ...page),
    loadGlobalStateAndDistrict: (...page: PageAddress) =>
      loadGlobalStateAndDistrict(permissionTree, ...page),
    getPermissions: (...page: PageAddress) => getPermissions(permissionTree, ...page),
  };
}

/** The session context. Screens read it with `useSession`. */
export const USER_SERVICE = createContext<ReturnType<typeof useSessionState> | null>(null);

export function useSession() {
  const session = useContext(USER_SERVICE);
  if (!session) throw new Error('useData must be used within a DataProvider');
  return session;
}

/** No sign-in survives a restart: what an earlier run left is removed first. */
function startAfresh() {
  clearSession(['backgroundTimestamp']);
  onTokenDue(refreshAccessToken);
  onTokenRefused(forceLogout);
}

export function AuthProvider({ children }: { children: ReactNode }) {
  const session = useSessionState();
  useEffect(startAfresh, []);
  return <USER_SERVICE value={session}>{children}</USER_SERVICE>;
}
