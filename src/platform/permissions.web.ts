const granted = async () => true;

/**
 * The browser asks when the position is first read. On a plain http address it never gives one, and
 * the app works without.
 */
export async function requestLocationPermissions(): Promise<boolean> {
  if (!globalThis.isSecureContext) return true;
  const { state } = await navigator.permissions.query({ name: 'geolocation' });
  if (state !== 'prompt') return state === 'granted';
  return new Promise((resolve) =>
    navigator.geolocation.getCurrentPosition(
      () => resolve(true),
      ({ code, PERMISSION_DENIED }) => resolve(code !== PERMISSION_DENIED),
      { timeout: 1000, maximumAge: Infinity },
    ),
  );
}

export const lacksPreciseLocation = async () => false;

// The browser asks by itself when it opens the camera.
export const requestCameraPermission = granted;
// Browsers get no push messages.
export const requestNotificationPermission = granted;
export const checkNotificationPermission = granted;
