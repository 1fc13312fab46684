import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { wait } from '../../tests/screen';
import { playService, sealed } from '../../tests/service';
import { postAPI } from './client';
import { URLS } from './urls';
import { useAction } from './use-action';
import { useRefreshOnFocus } from './use-refresh-on-focus';

/** A screen, in front or covered by another one. */
function openScreen(key: string) {
  let inFront = true;
  const listeners = new Set<() => void>();
  const navigation = {
    isFocused: () => inFront,
    addListener: (_: string, listener: () => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
  const Screen = ({ children }: { children: ReactNode }) => (
    <NavigationContext value={navigation as never}>
      <NavigationRouteContext value={{ key, name: key }}>{children}</NavigationRouteContext>
    </NavigationContext>
  );
  const show = (shown: boolean) =>
    act(() => {
      inFront = shown;
      listeners.forEach((notify) => notify());
    });
  return { Screen, show };
}

const post = () => postAPI(URLS.addToReach, { body: {} });
const saved = sealed({ message: 'Saved' });

test.each([
  ['a picture that was drawn', 'form', async () => 'file:///signature.png', saved, 0],
  [
    'a search that is a POST',
    'form',
    () => postAPI(URLS.addToReach, { onlyReads: true }),
    saved,
    0,
  ],
  ['a write', 'form', post, saved, 1],
  ['a write whose answer was lost', 'form', post, 'no connection' as const, 1],
  ['the list’s own write, which has changed its rows', 'list', post, saved, 0],
])('a covered list reloads only for a write elsewhere: %s', async (_, by, write, reply, times) => {
  playService(() => reply);
  const list = openScreen('list');
  const react = jest.fn();
  renderHook(() => useRefreshOnFocus(react), { wrapper: list.Screen });
  const form = renderHook(() => useAction(write), { wrapper: openScreen(by).Screen });

  await list.show(false);
  await act(() => form.result.current.run());
  await wait(10_000);
  expect(react).not.toHaveBeenCalled();
  await list.show(true);
  expect(react).toHaveBeenCalledTimes(times);

  // The write may still be in flight when the list gets the focus back.
  await act(() => form.result.current.run());
  expect(react).toHaveBeenCalledTimes(2 * times);
});

test('a list is read again after one long absence, not after short ones that add up to it', async () => {
  const list = openScreen('list');
  const react = jest.fn();
  renderHook(() => useRefreshOnFocus(react), { wrapper: list.Screen });
  for (const minutes of [6, 6, 15]) {
    await list.show(false);
    await wait(minutes * 60_000);
    await list.show(true);
  }
  expect(react).toHaveBeenCalledTimes(1);
});
