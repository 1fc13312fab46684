import { useColorScheme } from 'react-native';

import { palettes, type Palette } from './palette';
import { selectThemePreference, useStateStore } from './state-store';

export type { Palette };

/** The scheme in force: the user's choice, else the phone's own. */
export function useScheme(): 'light' | 'dark' {
  const preference = useStateStore(selectThemePreference);
  const phone = useColorScheme();
  if (preference === 'light' || preference === 'dark') return preference;
  return phone === 'dark' ? 'dark' : 'light';
}

export const useThemeColors = (): Palette => palettes[useScheme()];
