import * as SecureStore from 'expo-secure-store';

// Bound to this phone, so that no backup carries a secret to another one.
const options = (service: string) => ({
  keychainService: service,
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
});

export const readSecret = (service: string) => SecureStore.getItemAsync(service, options(service));
export const saveSecret = (service: string, secret: string) =>
  SecureStore.setItemAsync(service, secret, options(service));
export const removeSecret = (service: string) =>
  SecureStore.deleteItemAsync(service, options(service));
