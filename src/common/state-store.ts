import { create } from 'zustand';

import { setNativeScheme } from '@/platform/native-scheme';

/** "system" and null both follow the phone's own scheme. */
export type ThemePreference = 'light' | 'dark' | 'system';

/** A drawn signature, passed from the signature screen to the form that asked for it. */
export type SignatureRecord = { key: 'workerSign' | 'devoteeSign'; uri: string };

type State = {
  themePreference: { theme: ThemePreference | null };
  signature: Partial<SignatureRecord>;
};

export const useStateStore = create<State>(() => ({
  themePreference: { theme: null },
  signature: {},
}));

export const selectThemePreference = (state: State) => state.themePreference.theme;

export function setThemePreference(theme: ThemePreference) {
  setNativeScheme(theme);
  useStateStore.setState({ themePreference: { theme } });
}

export const setSignature = (signature: SignatureRecord) => useStateStore.setState({ signature });

export const clearSignature = () => useStateStore.setState({ signature: {} });
