import { AppRegistry, DeviceEventEmitter } from 'react-native';

import { expoModules, nativeModule, reactNativeModules } from './native-modules';
import { TextField } from './text-field';

/** A view as React has rendered it. */
export type View = {
  type: string;
  props: Record<string, any>;
  children: View[];
  /** What Android keeps of a text field from one render to the next. */
  field?: TextField;
  /** Tells React which view an event is about. */
  handle: unknown;
};

export let views: View[] = [];

export const within = (some: View[]): View[] =>
  some.flatMap((view) => [view, ...within(view.children)]);

/** The errors that the app has reported. */
export const errors: Error[] = [];

let handleEvent: (handle: unknown, event: string, data: object) => void;

export const tell = ({ handle }: View, event: string, data = {}) =>
  handleEvent(handle, event, data);

const rerender = (view: View, props: object): View => ({
  ...view,
  props: { ...view.props, ...props },
});

const commands: (() => void)[] = [];
const mounts: (() => void)[] = [];

/** Runs a step in the next frame, commands before new views (`MountItemDispatcher.kt`). */
function inFrame(steps: typeof commands, step: () => void) {
  steps.push(step);
  setTimeout(() => [...commands.splice(0), ...mounts.splice(0)].forEach((next) => next()), 16);
}

/** The native half of React's renderer (Fabric). Each change makes a new tree of views. */
const renderer = nativeModule({
  createNode: (
    _tag: number,
    type: string,
    _root: number,
    props: object,
    handle: unknown,
  ): View => ({
    type,
    props: { ...props },
    children: [],
    field: type === 'AndroidTextInput' ? new TextField() : undefined,
    handle,
  }),
  cloneNodeWithNewProps: rerender,
  cloneNodeWithNewChildren: (view: View) => ({ ...view, children: [] }),
  cloneNodeWithNewChildrenAndProps: (view: View, props: object) => ({
    ...rerender(view, props),
    children: [],
  }),
  appendChild: (view: View, child: View) => view.children.push(child),
  createChildSet: () => [],
  appendChildToSet: (set: View[], view: View) => set.push(view),
  completeRoot: (_root: number, set: View[]) =>
    inFrame(mounts, () => {
      views = set;
      for (const { field, props } of within(views)) field?.render(props);
    }),
  registerEventHandler: (handler: typeof handleEvent) => (handleEvent = handler),
  dispatchCommand: (view: View, command: string, [eventCount, text]: any[]) =>
    inFrame(commands, () => {
      if (command === 'setTextAndSelection' && text !== null) view.field!.setText(eventCount, text);
      if (command === 'focus') focus(view);
      if (command === 'blur' && view.field === focused?.field) focus();
    }),
});

export let focused: View | undefined;

/** Moves the focus to this field; without one, takes it away. */
export function focus(view?: View) {
  if (view?.field !== focused?.field) {
    if (focused) tell(focused, 'topBlur');
    if (view) tell(view, 'topFocus');
  }
  focused = view;
  moveKeyboard(Boolean(view));
}

export const moveKeyboard = (isOpen: boolean) =>
  DeviceEventEmitter.emit(isOpen ? 'keyboardDidShow' : 'keyboardDidHide', {
    endCoordinates: isOpen ? { screenY: 500, height: 300 } : { screenY: 800, height: 0 },
  });

// React Native replaces the global `fetch` by its own.
const { fetch } = globalThis;

async function answer(
  method: string,
  url: string,
  id: number,
  headers: [name: string, value: string][],
  { string: body }: { string?: string },
) {
  const reply = await fetch(url, { method, headers, body });
  const text = await reply.text();
  DeviceEventEmitter.emit('didReceiveNetworkResponse', [id, reply.status, {}, url]);
  DeviceEventEmitter.emit('didReceiveNetworkData', [id, { blobId: text, offset: 0, size: 1 }]);
  DeviceEventEmitter.emit('didCompleteNetworkResponse', [id]);
}

const answers = new Set<Promise<void>>();

const Networking = nativeModule({
  sendRequest(...request: Parameters<typeof answer>) {
    const coming = answer(...request).finally(() => answers.delete(coming));
    answers.add(coming);
  },
});

/** Lets time pass. The phone's clock waits for the service's answers: no machine is too slow. */
export async function wait(ms: number) {
  for (let passed = 0; passed < ms; passed += 50) {
    await Promise.all(answers);
    await jest.advanceTimersByTimeAsync(50);
  }
}

/** Starts the app as a release does, on a phone that reaches this service. */
export function startApp(address: string) {
  Object.assign(process.env, {
    NODE_ENV: 'production',
    EXPO_PUBLIC_KX_API_V1: `${address}/api/v1`,
    EXPO_PUBLIC_KX_API_V2: `${address}/api/v2`,
  });
  Object.assign(globalThis, {
    HermesInternal: { hasPromise: () => true },
    RN$Bridgeless: true,
    RN$registerCallableModule() {},
    RN$handleException: (error: Error) => errors.push(error),
    requestAnimationFrame: (draw: (now: number) => void) => setTimeout(() => draw(Date.now()), 16),
    cancelAnimationFrame: (frame: number) => clearTimeout(frame),
    nativeFabricUIManager: renderer,
    nativeModuleProxy: { ...reactNativeModules, Networking },
  });
  require('@react-native/js-polyfills/error-guard');
  require('expo-modules-core/src/polyfill/dangerous-internal').installExpoGlobalPolyfill();
  Object.assign(globalThis.expo, {
    modules: expoModules,
    getViewConfig: () => ({ validAttributes: {} }),
  });
  // Jest imports each font and picture as the number 1, which is that of the first one registered.
  const picture = { name: '', type: '', scales: [1], httpServerLocation: '' };
  require('@react-native/assets-registry/registry').registerAsset(picture);
  const { log } = console;
  require('../../index');
  AppRegistry.runApplication('kxworks', { rootTag: 11, initialProps: {} });
  // A release writes nothing to the console, but a test may.
  console.log = log;
}
