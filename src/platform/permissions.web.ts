// The browser asks by itself when the camera or the position is first used.
const granted = async () => true;

export const requestLocationPermissions = granted;
export const requestCameraPermission = granted;
export const requestNotificationPermission = granted;
export const checkNotificationPermission = granted;
