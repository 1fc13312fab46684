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
  // Sign-in would change its typeface before the user's eyes. Without a connection it does without.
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
