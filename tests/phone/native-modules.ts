/** Has every function that it is asked for. One that isn't given does nothing. */
export const nativeModule = (given: object = {}) =>
  new Proxy<any>(
    { getConstants: () => ({}), ...given },
    { get: (module, name) => (name in module ? module[name] : function () {}) },
  );

const idleModules = (names: string) =>
  Object.fromEntries(names.match(/\w+/g)!.map((name) => [name, nativeModule()]));

const pixels = { width: 1080, height: 2400, scale: 2.75, fontScale: 1 };

/** Those of React Native. The error "TurboModuleRegistry.getEnforcing" names one that is missing. */
export const reactNativeModules = {
  ...idleModules(`
    AppState BlobModule ImageLoader NativeDOMCxx NativeIdleCallbacksCxx PlatformConstants
    SourceCode StatusBarManager WebSocketModule
  `),
  DeviceInfo: nativeModule({
    getConstants: () => ({
      Dimensions: { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
    }),
  }),
  // Only answers are read: they have their text as their id.
  FileReaderModule: nativeModule({ readAsText: async (blob: { blobId: string }) => blob.blobId }),
  NativeAnimatedModule: nativeModule({
    startAnimatingNode: (_id: number, _node: number, _how: object, onEnd: (end: object) => void) =>
      setTimeout(onEnd, 0, { finished: true }),
  }),
  NativeMicrotasksCxx: { queueMicrotask },
  // Each flag has its default.
  NativeReactNativeFeatureFlagsCxx: {},
};

/** Those of Expo. The error "Cannot find native module" names one that is missing. */
export const expoModules = {
  ...idleModules(`
    ExpoApplication ExpoAsset ExpoClipboard ExpoFontLoader ExpoImageManipulator ExpoPrint
    ExpoSharing ExponentConstants ExponentImagePicker FileSystem
  `),
  ExpoLocation: nativeModule({
    requestForegroundPermissionsAsync: async () => ({ granted: true }),
    getLastKnownPositionAsync: async () => ({ coords: { latitude: 22.57, longitude: 88.36 } }),
  }),
};
