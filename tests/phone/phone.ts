import { createService, type Service } from '../../local-service/service';
import type { Store } from '../../local-service/store';
import { SAMPLE_PASSWORD } from '../../local-service/users';
import {
  errors,
  focus,
  focused,
  moveKeyboard,
  startApp,
  tell,
  views,
  wait,
  within,
  type View,
} from './android';

/**
 * Each test file has its own phone, and its own service that always begins with the same records.
 * The app runs on React Native's own JavaScript; `android.ts` plays the native part.
 */
let service: Service;

/** What the service has stored. */
export let store: Store;

// With a cold cache the whole app is compiled first.
jest.setTimeout(600_000);

beforeAll(async () => {
  service = await createService({ port: 0 });
  store = service.store;
  startApp(service.address);
});
afterEach(throwReported);
afterAll(() => service.close());

/** An error that the app reports fails the test. */
function throwReported() {
  const error = errors.shift();
  if (error) throw error;
}

/** Whether a view is shown: the app hides what lies under a layer, and screens that were left. */
const isShown = ({ props }: View) =>
  props.importantForAccessibility !== 'no-hide-descendants' &&
  props.display !== 'none' &&
  props.activityState !== 0;

const shown = (some = views): View[] =>
  some.filter(isShown).flatMap((view) => [view, ...shown(view.children)]);

const textOf = ({ props, children }: View): string => props.text ?? children.map(textOf).join('');
const nameOf = (view: View): string => view.props.accessibilityLabel ?? textOf(view);

const isEnabled = ({ props }: View) =>
  !props.accessibilityState?.disabled && props.editable !== false;

/** What can be read on the screen. */
const texts = () =>
  shown().flatMap((view) => {
    if (view.field) return `${nameOf(view)}: ${view.field.text}`;
    return view.props.accessibilityLabel ?? view.props.text ?? [];
  });

/** Waits until it finds something. */
async function find<Found>(what: string, look: () => Found) {
  for (let tries = 0; tries < 100; tries += 1) {
    throwReported();
    const found = look();
    if (found) return found;
    await wait(100);
  }
  throw new Error(`${what} isn't there. On the screen:\n${[...new Set(texts())].join('\n')}`);
}

export const says = (text: string) => texts().some((one) => one.includes(text));

export const see = (text: string) => find(`"${text}"`, () => says(text));

/** What a tap on this view presses: the innermost pressable view around it. */
const buttonAt = (target: View) =>
  shown()
    .filter(({ props }) => props.onClick || props.isPressable)
    .filter((view) => within([view]).includes(target))
    .at(-1);

/**
 * Taps the first button with this name, or what can be pressed around this text. With `lastWord`
 * the phone is busy: the last word typed reaches React together with the press.
 */
export async function press(name: string, lastWord?: string) {
  const button = await find(`A button "${name}"`, () =>
    shown()
      .filter((view) => nameOf(view) === name)
      .map(buttonAt)
      .find((view) => view && isEnabled(view)),
  );
  const touch = { identifier: 0, pageX: 0, pageY: 0, timestamp: Date.now() };
  tell(button, 'topTouchStart', { touches: [touch], changedTouches: [touch] });
  await wait(100);
  if (lastWord) tell(focused!, 'topChange', focused!.field!.write(lastWord, false));
  tell(button, 'topTouchEnd', { touches: [], changedTouches: [touch] });
  // Longer than a double tap.
  await wait(500);
}

/** Takes the focus from the field on a busy phone: the last word reaches React at the same time. */
export async function leave(lastWord: string) {
  tell(focused!, 'topChange', focused!.field!.write(lastWord, false));
  focus();
  await wait(500);
}

/**
 * Types at the end of a field, or over a part of its text. The keyboard composes words: with each
 * letter it sends the whole word.
 */
export async function type(label: string, text: string, over?: string) {
  const view = await find(`A field "${label}"`, () =>
    shown().find((one) => one.field && isEnabled(one) && nameOf(one) === label),
  );
  focus(view);
  const field = view.field!;
  const selected = over ?? (view.props.selectTextOnFocus ? field.text : '');
  const start = field.text.lastIndexOf(selected);
  field.select(start, start + selected.length);
  const { keyboardType = '', secureTextEntry } = view.props;
  const composes = !secureTextEntry && !/pad|numeric/.test(keyboardType);
  let word = '';
  for (const sign of text) {
    word += sign;
    const goesOn = composes && sign !== ' ';
    tell(view, 'topChange', field.write(word, goesOn));
    if (!goesOn) word = '';
    await wait(100);
  }
}

/** Closes the keyboard by its own key: the field keeps the focus. */
export async function closeKeyboard() {
  moveKeyboard(false);
  await wait(100);
}

export async function signIn(user: string) {
  await type('Email address*', `${user}@kx.example`);
  await type('Password*', SAMPLE_PASSWORD);
  await press('Login');
  await see('Statistics');
}
