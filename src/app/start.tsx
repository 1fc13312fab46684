import { lazy, Suspense, useEffect } from 'react';
import { Platform } from 'react-native';

import { loadPart } from '@/common/load-part';
import { setThemePreference, type ThemePreference } from '@/common/state-store';
import { getItem } from '@/platform/key-value';

import { SplashPicture } from './splash-picture';

const FIRST_PICTURE_MS = 50;

/** Lazy: all other code is loaded while the splash is already on screen. */
const App = lazy(async () => {
  // On phones the code is local, and evaluating it at once would delay the first paint.
  if (Platform.OS !== 'web') await new Promise((done) => setTimeout(done, FIRST_PICTURE_MS));
  const { App } = await loadPart(() => import('./index'));
  return { default: App };
});

/** A failed read leaves the phone's own scheme. */
function loadThemePreference() {
  getItem('themePreference').then(
    (saved) => setThemePreference((saved as ThemePreference | null) ?? 'system'),
    () => {},
  );
}

export function Start() {
  useEffect(loadThemePreference, []);
  return (
    <Suspense fallback={<SplashPicture />}>
      <App />
    </Suspense>
  );
}
