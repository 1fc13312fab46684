import { cancelled } from '@/api/api-error';
import { postAPI } from '@/api/client';
import { currentSession } from '@/api/token';
import { URLS } from '@/api/urls';
import { readPosition } from '@/platform/location';

import type { LocationFix } from './records';

/**
 * The phone's position, or null when none can be had. Ask for the permission first. A sign-out
 * meanwhile cancels what it was wanted for.
 */
export async function getCurrentLocation(): Promise<LocationFix | null> {
  const owner = currentSession();
  const position = await readPosition().catch(() => null);
  if (owner !== currentSession()) throw cancelled();
  return position && { lat: String(position.latitude), long: String(position.longitude) };
}

/** Tells the service where the phone is, if it can. Nobody waits for it. */
export async function getLocation() {
  const fix = await getCurrentLocation();
  if (fix) await postAPI(URLS.sendLocation, { body: fix }).catch(() => {});
}
