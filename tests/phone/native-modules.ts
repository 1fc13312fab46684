/** A native module with every function that it is asked for. Those that aren't given do nothing. */
export const nativeModule = (given: object = {}) =>
  new Proxy<any>(
    { getConstants: () => ({}), ...given },
    { get: (module, name) => (name in module ? module[name] : function () {}) },
  );

const idleModules = (names: string) =>
  Object.fromEntries(names.match(/\w+/g)!.map((name) => [name, nativeModule()]));

const pixels = { width: 1080, height: 2400, scale: 2.75, fontScale: 1 };

/** React Native's modules. The error "TurboModuleRegistry.getEnforcing" names a missing one. */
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
  // The app reads only answers with it, and an answer's id is its text.
  FileReaderModule: nativeModule({ readAsText: async (blob: { blobId: string }) => blob.blobId }),
  NativeAnimatedModule: nativeModule({
    startAnimatingNode: (_id: number, _node: number, _how: object, onEnd: (end: object) => void) =>
      setTimeout(onEnd, 0, { finished: true }),
  }),
  NativeMicrotasksCxx: { queueMicrotask },
  // Left empty, so that each flag has its default.
  NativeReactNativeFeatureFlagsCxx: {},
};

/** Expo's modules. The error "Cannot find native module" names a missing one. */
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
