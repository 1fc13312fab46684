import { createService, type Service } from '../../local-service/service';
import type { Store } from '../../local-service/store';
import { SAMPLE_PASSWORD } from '../../local-service/users';
import { expoModules, modules, nativeModule } from './native';
import { TextField } from './text-field';
import { isField, nameOf, renderer, shownIn, within, type View } from './views';

// React Native puts its own in its place.
const { fetch } = globalThis;

/** What the service has stored. */
export let store: Store;
let service: Service;

const fields = new Map<number, TextField>();
const callable: Record<string, () => any> = {};
const requests = new Set<Promise<void>>();
let views: View[] = [];
let focused: View | undefined;
let failure: Error | undefined;
let tell: (handle: unknown, event: string, data: object) => void;

const tellView = ({ tag, handle }: View, event: string, data = {}) =>
  tell(handle, event, { target: tag, ...data });
const emit = (event: string, data: unknown) => callable.RCTDeviceEventEmitter().emit(event, data);

async function answer(
  method: string,
  url: string,
  id: number,
  headers: [name: string, value: string][],
  { string: body }: { string?: string },
) {
  const reply = await fetch(url, { method, headers, body });
  const text = await reply.text();
  emit('didReceiveNetworkResponse', [id, reply.status, Object.fromEntries(reply.headers), url]);
  emit('didReceiveNetworkData', [id, { blobId: text, offset: 0, size: text.length }]);
  emit('didCompleteNetworkResponse', [id]);
}

function sendRequest(...request: Parameters<typeof answer>) {
  const answered = answer(...request).finally(() => requests.delete(answered));
  requests.add(answered);
}

function onRender(next: View[]) {
  views = next;
  for (const { tag, props } of within(views).filter(isField)) {
    if (!fields.has(tag)) fields.set(tag, new TextField());
    fields.get(tag)!.render(props.text, props.mostRecentEventCount);
  }
}

function onCommand(view: View, name: string, [eventCount, text]: any[]) {
  if (name === 'setTextAndSelection' && text !== null)
    fields.get(view.tag)!.setText(eventCount, text);
  if (name === 'focus') setTimeout(focus, 0, view);
  if (name === 'blur' && focused?.tag === view.tag) setTimeout(focus, 0);
}

function focus(view?: View) {
  if (focused?.tag === view?.tag) return;
  if (focused) tellView(focused, 'topBlur');
  if (view) tellView(view, 'topFocus');
  focused = view;
  tellKeyboard(Boolean(view));
}

const tellKeyboard = (isOpen: boolean) =>
  emit(isOpen ? 'keyboardDidShow' : 'keyboardDidHide', {
    endCoordinates: {
      screenX: 0,
      screenY: isOpen ? 500 : 800,
      width: 392,
      height: isOpen ? 300 : 0,
    },
  });

jest.setTimeout(300_000);

beforeAll(async () => {
  service = await createService({ port: 0 });
  store = service.store;
  Object.assign(process.env, {
    NODE_ENV: 'production',
    EXPO_PUBLIC_KX_API_V1: `${service.address}/api/v1`,
    EXPO_PUBLIC_KX_API_V2: `${service.address}/api/v2`,
  });
  Object.assign(globalThis, {
    __DEV__: false,
    window: globalThis,
    jest: true,
    HermesInternal: { hasPromise: () => true },
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, get: () => unknown) => (callable[name] = get),
    RN$handleException(error: Error) {
      failure ??= error;
      return true;
    },
    requestAnimationFrame: (draw: (now: number) => void) => setTimeout(() => draw(Date.now()), 16),
    cancelAnimationFrame: (frame: number) => clearTimeout(frame),
    nativeFabricUIManager: renderer({ onRender, onCommand, onReady: (it) => (tell = it) }),
    nativeModuleProxy: { ...modules, Networking: nativeModule({ sendRequest }) },
  });
  require('@react-native/js-polyfills/error-guard');
  require('expo-modules-core/src/polyfill/dangerous-internal').installExpoGlobalPolyfill();
  Object.assign(globalThis.expo, {
    modules: expoModules,
    getViewConfig: () => ({ validAttributes: {} }),
  });
  // Jest gives this number to all pictures and fonts.
  require('@react-native/assets-registry/registry').registerAsset({
    name: 'font',
    type: 'ttf',
    hash: '',
    httpServerLocation: '',
    scales: [1],
  });
  require('../../index');
  callable.AppRegistry().runApplication('kxworks', { rootTag: 11, initialProps: {} });
});

afterEach(() => {
  if (failure) throw failure;
});

afterAll(() => service.close());

/** Lets time pass on the phone. Its clock stands still while the service answers: no machine is too slow. */
async function wait(ms: number) {
  for (let passed = 0; passed < ms; passed += 50) {
    await Promise.all(requests);
    await jest.advanceTimersByTimeAsync(50);
  }
}

async function find<Found>(what: string, look: () => Found) {
  for (let tries = 0; tries < 100; tries += 1) {
    if (failure) throw failure;
    const found = look();
    if (found) return found;
    await wait(100);
  }
  throw new Error(`${what} isn't there. On the screen:\n${texts().join('\n')}`);
}

/** All that can be read on the screen. */
export const texts = () =>
  shownIn(views).flatMap((view) =>
    isField(view)
      ? `${nameOf(view)}: ${fields.get(view.tag)!.text}`
      : (view.props.accessibilityLabel ?? view.props.text ?? []),
  );

export const see = (text: string) =>
  find(`"${text}"`, () => texts().some((one) => one.includes(text)));

const isPressable = ({ props }: View) => props.onClick || props.isPressable;
const isEnabled = ({ props }: View) =>
  !props.accessibilityState?.disabled && props.editable !== false;

/** What a tap on this view presses: the innermost around it that can be pressed. */
const buttonAt = (target: View) =>
  shownIn(views)
    .filter((view) => isPressable(view) && within([view]).includes(target))
    .at(-1);

/** Taps the first button with this name, or what can be pressed around this text. */
export async function press(name: string) {
  const button = await find(`A button "${name}"`, () =>
    shownIn(views)
      .filter((view) => nameOf(view) === name)
      .map(buttonAt)
      .find((view) => view && isEnabled(view)),
  );
  const touch = { identifier: 0, target: button.tag, pageX: 0, pageY: 0, timestamp: Date.now() };
  tellView(button, 'topTouchStart', { touches: [touch], changedTouches: [touch] });
  await wait(100);
  tellView(button, 'topTouchEnd', { touches: [], changedTouches: [touch] });
  await wait(500);
}

/** Types at the end of a field, or over a part of its text. Letters are composed to words, as most keyboards do. */
export async function type(label: string, text: string, over = '') {
  const view = await find(`A field "${label}"`, () =>
    shownIn(views).find((one) => isField(one) && isEnabled(one) && nameOf(one) === label),
  );
  const field = fields.get(view.tag)!;
  focus(view);
  const start = over ? field.text.indexOf(over) : field.text.length;
  field.touch([start, start + over.length]);
  const { keyboardType = '', secureTextEntry } = view.props;
  const hasWords = !secureTextEntry && !/pad|numeric/.test(keyboardType);
  let word = '';
  for (const sign of text) {
    const composes = hasWords && sign !== ' ';
    word += sign;
    tellView(view, 'topChange', field.write(word, composes));
    if (!composes) word = '';
    await wait(100);
  }
}

/** By its own key: the field keeps the focus. */
export async function closeKeyboard() {
  tellKeyboard(false);
  await wait(500);
}

export async function signIn(user: string) {
  await type('Email address*', `${user}@kx.example`);
  await type('Password*', SAMPLE_PASSWORD);
  await press('Login');
  await see('Statistics');
}
