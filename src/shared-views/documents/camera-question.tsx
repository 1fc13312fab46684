import { useEffect, useEffectEvent } from 'react';
import { Platform } from 'react-native';

import { requestCameraPermission } from '@/platform/permissions';
import { usePermissionGate } from '@/ui/layers/use-permission-gate';

const REFUSED = 'Please enable camera permission in settings for the app to Login';

/** An iPhone ends an app whose right to the camera is changed in the settings. */
const endsApp = Platform.OS === 'ios';

/** Asks for the camera before a photo is taken. Pictures that are there already need no right. */
export const useCameraGate = () =>
  usePermissionGate(
    requestCameraPermission,
    endsApp ? `${REFUSED}. The app then starts anew, and forms are empty.` : REFUSED,
  );

/** For each form with photos: where the settings end the app it asks at once, while nothing is lost. */
export function CameraQuestion() {
  const { pass, alert } = useCameraGate();
  const ask = useEffectEvent(pass);
  useEffect(() => {
    if (endsApp) ask();
  }, []);
  return alert;
}
