import { useRef } from 'react';

import { requestLocationPermissions } from '@/platform/permissions';
import { getCurrentLocation } from '@/session/location';
import { usePermissionGate } from '@/ui/layers/use-permission-gate';

/**
 * Asks for the phone's position permission before work that is done on the spot. Refused, it
 * explains where to grant it: draw `alert` in the screen.
 */
export function useLocationGate(
  explanation = 'Please enable location permission in settings for the app to Login',
) {
  const gate = usePermissionGate(requestLocationPermissions, explanation);
  const asking = useRef(false);

  /** Ignores a double press: false while the phone's permission dialog is still open. */
  async function pass() {
    if (asking.current) return false;
    asking.current = true;
    const granted = await gate.pass();
    asking.current = false;
    return granted;
  }

  return { pass, alert: gate.alert };
}

/** The phone's position. Rejects with a message for the user if there is none. */
export async function takePosition(failure = 'Please turn on device location') {
  const position = await getCurrentLocation();
  if (!position) throw new Error(failure);
  return position;
}
