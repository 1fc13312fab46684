import { postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { readPosition } from '@/platform/location';

import type { LocationFix } from './records';

/** The phone's position, or null when none can be had. Ask for the permission first. */
export async function getCurrentLocation(): Promise<LocationFix | null> {
  try {
    const { latitude, longitude } = await readPosition();
    return { lat: String(latitude), long: String(longitude) };
  } catch {
    return null;
  }
}

/** Tells the service where the phone is, if it can. Nobody waits for it. */
export async function getLocation() {
  const fix = await getCurrentLocation();
  if (fix) await postAPI(URLS.sendLocation, { body: fix }).catch(() => {});
}
