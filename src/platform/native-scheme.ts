import { Appearance } from 'react-native';

/** Draws the phone's own parts, such as its calendar, in the app's scheme. */
export const setNativeScheme = (scheme: 'light' | 'dark' | 'system') =>
  Appearance.setColorScheme(scheme === 'system' ? 'unspecified' : scheme);
