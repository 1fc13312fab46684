import { cancelOnSignOut } from '@/api/cancel-on-sign-out';
import { postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { readPosition } from '@/platform/location';

import type { LocationFix } from './records';

/**
 * The phone's position, or null when it can't be determined. Ask for the permission first. Rejects
 * as cancelled when the user signs out meanwhile.
 */
export async function getCurrentLocation(): Promise<LocationFix | null> {
  const position = await cancelOnSignOut(() => readPosition().catch(() => null));
  return position && { lat: String(position.latitude), long: String(position.longitude) };
}

/**
 * Sends the phone's position to the service, if it can be determined. Nobody waits for it, and a
 * failure is ignored.
 */
export async function getLocation() {
  const fix = await getCurrentLocation();
  if (fix) await postAPI(URLS.sendLocation, { body: fix }).catch(() => {});
}
