import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo, Platform } from 'react-native';

import { dismissToast, showToast, toastRef, type ToastMessage } from '@/common/toast';

import { wait } from '../../../tests/screen';
import { Toasts } from './toasts';

const show = (message: ToastMessage) => act(() => toastRef.current?.show(message));
const shown = (message: string) => screen.queryByText(message) !== null;

beforeEach(() => void render(<Toasts />));
afterEach(() => jest.restoreAllMocks());

test('a message stays its own time, and the next one replaces it', async () => {
  show({ text: 'Saved', duration: 2000 });
  await wait(1500);
  show({ text: 'Sent' });
  expect([shown('Saved'), shown('Sent')]).toEqual([false, true]);
  await wait(1999);
  expect(shown('Sent')).toBe(true);
  await wait(1000);
  expect(shown('Sent')).toBe(false);
});

test('a message stays while a finger rests on it, and then for the rest of its time', async () => {
  show({ text: 'A long one', duration: 2000 });
  await wait(500);
  fireEvent(screen.getByRole('alert'), 'pressIn');
  await wait(10_000);
  expect(shown('A long one')).toBe(true);
  fireEvent(screen.getByRole('alert'), 'pressOut');
  await wait(1499);
  expect(shown('A long one')).toBe(true);
  await wait(1000);
  expect(shown('A long one')).toBe(false);
});

test.each([
  ['a text removes the toasts that show it', 'Sent', 0, 0],
  ['a text leaves toasts with another text', 'Saved', 0, 2],
  ['all toasts removes those older than a second', undefined, 2000, 0],
  ['all toasts leaves those that have just appeared', undefined, 500, 2],
])('dismissing %s', async (_, text, age, left) => {
  show({ text: 'Sent', duration: 5000 });
  act(() => showToast('Sent', 'info'));
  await wait(age);
  act(() => dismissToast(text));
  await wait(500);
  expect(screen.queryAllByText('Sent')).toHaveLength(left);
});

test('a message that comes while the previous one is being dismissed stays', async () => {
  show({ text: 'No connection', duration: 1000 });
  await wait(3000);
  // As after a write that got through at the second try.
  act(() => {
    dismissToast('No connection');
    toastRef.current?.show({ text: 'Sent' });
  });
  await wait(1000);
  expect(shown('Sent')).toBe(true);
});

test('a message that is no text does not break the app', () => {
  show({ text: { code: 5 }, type: 'error' });
  expect(shown('Something went wrong')).toBe(true);
});

test('a new simple toast replaces the previous one, and stays for its full time', async () => {
  act(() => showToast('First', 'info'));
  await wait(4000);
  act(() => showToast('Second', 'error'));
  await wait(100);
  expect(shown('First')).toBe(false);
  expect(screen.getByText('Second')).toBeVisible();
  await wait(4899);
  expect(shown('Second')).toBe(true);
  await wait(1);
  expect(shown('Second')).toBe(false);
});

test('VoiceOver announces only the last of two quick messages, after a short pause', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios');
  const said = jest.mocked(AccessibilityInfo.announceForAccessibility);
  said.mockClear();
  show({ text: 'Select a state' });
  await wait(300);
  show({ text: 'Select a district' });
  expect(said).not.toHaveBeenCalled();
  await wait(500);
  expect(said.mock.calls).toEqual([['Select a district']]);
});
