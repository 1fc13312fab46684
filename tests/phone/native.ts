/** A native module whose other functions do nothing. */
export const nativeModule = (known: object = {}) =>
  new Proxy<any>(
    { getConstants: () => ({}), ...known },
    { get: (module, name) => (name in module ? module[name] : function () {}) },
  );

const pixels = { width: 1080, height: 2400, scale: 2.75, fontScale: 1 };

/**
 * What React Native asks of Android. One that is missing here is named by the error: "'…' could not be
 * found. Verify that a module by this name is registered in the native binary."
 */
export const modules = {
  AppState: nativeModule({ getConstants: () => ({ initialAppState: 'active' }) }),
  BlobModule: nativeModule({ getConstants: () => ({ BLOB_URI_SCHEME: 'content' }) }),
  DeviceInfo: nativeModule({
    getConstants: () => ({
      Dimensions: { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
    }),
  }),
  FileReaderModule: nativeModule({
    // The service's answers: see `sendRequest`.
    readAsText: async ({ blobId }: { blobId: string }) => blobId,
  }),
  ImageLoader: nativeModule(),
  NativeAnimatedModule: nativeModule({
    startAnimatingNode: (_id: number, _node: number, _how: object, onEnd: (end: object) => void) =>
      setTimeout(onEnd, 0, { finished: true }),
  }),
  NativeDOMCxx: nativeModule({ linkRootNode: (root: number) => ({ root }) }),
  NativeIdleCallbacksCxx: nativeModule(),
  NativeMicrotasksCxx: { queueMicrotask },
  // Each flag has its default.
  NativeReactNativeFeatureFlagsCxx: {},
  PlatformConstants: nativeModule({
    getConstants: () => ({ Version: 36, reactNativeVersion: { major: 0, minor: 86, patch: 0 } }),
  }),
  SourceCode: nativeModule(),
  StatusBarManager: nativeModule(),
  WebSocketModule: nativeModule(),
};

const granted = async () => ({ granted: true, android: { accuracy: 'fine' } });

/** The same for Expo: "Cannot find native module '…'". */
export const expoModules = {
  ExpoApplication: nativeModule(),
  ExpoAsset: nativeModule(),
  ExpoClipboard: nativeModule(),
  ExpoFetchModule: nativeModule(),
  ExpoFontLoader: nativeModule(),
  ExpoImageManipulator: nativeModule(),
  ExpoLocation: nativeModule({
    getForegroundPermissionsAsync: granted,
    requestForegroundPermissionsAsync: granted,
    hasServicesEnabledAsync: async () => true,
    getLastKnownPositionAsync: async () => ({ coords: { latitude: 22.57, longitude: 88.36 } }),
  }),
  ExpoPrint: nativeModule(),
  ExpoSharing: nativeModule(),
  ExponentConstants: nativeModule(),
  ExponentImagePicker: nativeModule(),
  FileSystem: nativeModule(),
};
