import { lazy, Suspense, useEffect } from 'react';

import { setThemePreference, type ThemePreference } from '@/common/state-store';
import { getItem } from '@/platform/key-value';

import { SplashPicture } from './splash-picture';

// All the rest is read while the first picture is already on screen.
const App = lazy(() => import('./index').then((module) => ({ default: module.App })));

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
