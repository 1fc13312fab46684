import { useFonts } from 'expo-font';
import { useEffect } from 'react';

import { resetAndNavigate } from '@/common/navigation';

import { fonts } from './fonts';
import { readAhead } from './read-ahead';
import { ARRIVAL_MS, sinceStart } from './since-start';
import { SplashPicture } from './splash-picture';

const HAND_OVER_MS = 2000;

/** Always hands over to sign-in: no earlier session is resumed. */
export function SplashScreen() {
  // Wait for the fonts, or sign-in would show in a fallback font first and then flicker. Offline it
  // goes on without them.
  const [loaded, failure] = useFonts(fonts);
  const ready = loaded || failure !== null;
  useEffect(() => {
    const timer = setTimeout(() => readAhead(), ARRIVAL_MS - sinceStart());
    return () => clearTimeout(timer);
  }, []);
  useEffect(() => {
    if (!ready) return;
    const timer = setTimeout(() => resetAndNavigate('Auth'), HAND_OVER_MS - sinceStart());
    return () => clearTimeout(timer);
  }, [ready]);
  return <SplashPicture />;
}
