import { useEffect } from 'react';

import { resetAndNavigate } from '@/common/navigation';

import { sinceStart } from './since-start';
import { SplashPicture } from './splash-picture';

const HAND_OVER_MS = 2000;

/** Always hands over to sign-in: no earlier session is resumed. */
export function SplashScreen() {
  useEffect(() => {
    const timer = setTimeout(() => resetAndNavigate('Auth'), HAND_OVER_MS - sinceStart());
    return () => clearTimeout(timer);
  }, []);
  return <SplashPicture />;
}
