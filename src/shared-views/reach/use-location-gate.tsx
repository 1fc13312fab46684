import { useState } from 'react';

import { lacksPreciseLocation, requestLocationPermissions } from '@/platform/permissions';
import { getCurrentLocation } from '@/session/location';
import { usePermissionGate } from '@/ui/layers/use-permission-gate';

const IMPRECISE = 'Please switch on “Precise Location” for KX in the phone’s settings.';

/**
 * Asks for the location permission before work that is done on the spot. If it is refused, `alert`
 * explains where to grant it: draw that in the screen.
 */
export function useLocationGate(
  explanation = 'Please enable location permission in settings for the app to Login',
) {
  const [imprecise, setImprecise] = useState(false);
  async function request() {
    const granted = await requestLocationPermissions();
    if (!granted) setImprecise(await lacksPreciseLocation());
    return granted;
  }

  return usePermissionGate(request, imprecise ? IMPRECISE : explanation);
}

/** The phone's position. Rejects with a message for the user if there is none. */
export async function takePosition(failure = 'Please turn on device location') {
  const position = await getCurrentLocation();
  if (!position) throw new Error(failure);
  return position;
}
