import { lazy, Suspense, useEffect } from 'react';
import { Platform } from 'react-native';

import { loadPart } from '@/common/load-part';
import { setThemePreference, type ThemePreference } from '@/common/state-store';
import { getItem } from '@/platform/key-value';

import { SplashPicture } from './splash-picture';

const FIRST_PICTURE_MS = 50;

/** All the rest is read while the first picture is already on screen. */
const App = lazy(async () => {
  // A phone has it at hand, and reading it at once would hold that picture up.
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

/** The root component. */
export function Start() {
  useEffect(loadThemePreference, []);
  return (
    <Suspense fallback={<SplashPicture />}>
      <App />
    </Suspense>
  );
}
