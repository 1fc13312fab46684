import { useEffect, useEffectEvent } from 'react';
import { Platform } from 'react-native';

import { requestCameraPermission } from '@/platform/permissions';
import { usePermissionGate } from '@/ui/layers/use-permission-gate';

const REFUSED = 'Please enable camera permission in settings for the app to Login';

/** iOS kills an app when its camera permission is changed in the settings. */
const endsApp = Platform.OS === 'ios';

/** Asks for the camera permission before a photo is taken. Existing pictures need none. */
export const useCameraGate = () =>
  usePermissionGate(
    requestCameraPermission,
    endsApp ? `${REFUSED}. The app then starts anew, and forms are empty.` : REFUSED,
  );

/**
 * For each form with photos. On iOS it asks for the permission when the form opens, because a
 * change in the settings restarts the app, and a filled form would be lost.
 */
export function CameraPermissionPrompt() {
  const { pass, alert } = useCameraGate();
  const ask = useEffectEvent(pass);
  useEffect(() => {
    if (endsApp) ask();
  }, []);
  return alert;
}
