import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { useEffect } from 'react';
import {
  DeviceEventEmitter,
  TextInput as PlatformInput,
  ScrollView,
  StyleSheet,
  Text,
  View,
} from 'react-native';

import { wait } from '../../tests/screen';
import { FormPage } from './forms/form-page';
import { TextInput } from './forms/text-input';
import { AboveKeyboard } from './keyboard';
import { Dialog } from './layers/dialog';
import { OverlayHost } from './layers/overlay';
import { Sheet } from './layers/sheet';

const SCREEN = 800;
const KEYBOARD = 300;

function setKeyboard(event: string, height: number) {
  const endCoordinates = { screenX: 0, screenY: SCREEN - height, width: 400, height };
  act(() => void DeviceEventEmitter.emit(event, { duration: 0, endCoordinates }));
}
const hideKeyboard = () => setKeyboard('keyboardDidHide', 0);

function typeInto(name: string, keyboard = KEYBOARD) {
  fireEvent(screen.getByLabelText(name), 'focus');
  setKeyboard('keyboardDidShow', keyboard);
}

test('only the layer that is typed in makes room for the keyboard', async () => {
  jest
    .spyOn(View.prototype, 'measureInWindow')
    .mockImplementation((tell) => tell(0, 0, 400, SCREEN));
  render(
    <>
      <FormPage>
        <TextInput label="Name" />
      </FormPage>
      <Sheet open title="Find" height="90%" onClose={() => {}}>
        <TextInput label="Search" />
      </Sheet>
      <OverlayHost />
    </>,
  );
  await wait();
  const [page] = screen.UNSAFE_getByType(AboveKeyboard).findAllByType(View);
  fireEvent(page, 'layout');
  const room = () =>
    [page, screen.getByLabelText('Find')].map(
      ({ props }) => StyleSheet.flatten(props.style).paddingBottom,
    );

  typeInto('Search');
  expect(room()).toEqual([0, KEYBOARD]);
  hideKeyboard();
  typeInto('Name');
  expect(room()).toEqual([KEYBOARD, 0]);
  hideKeyboard();
  expect(room()).toEqual([0, 0]);
});

test('a page scrolls to a field that the keyboard would cover, but not to one that is fully in view', () => {
  const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo');
  const field = { top: 600, height: 48 };
  jest.spyOn(PlatformInput.State, 'currentlyFocusedInput').mockReturnValue({
    measureLayout: (_page: unknown, tell: (...place: number[]) => void) =>
      tell(0, field.top, 350, field.height),
  } as never);
  render(
    <FormPage>
      <TextInput label="Name" />
    </FormPage>,
  );
  const page = screen.UNSAFE_getByType(ScrollView);
  page.props.innerViewRef.current = {};
  const resize = (height: number) =>
    fireEvent(page, 'layout', { nativeEvent: { layout: { height } } });

  resize(SCREEN);
  typeInto('Name');
  expect(scrollTo).not.toHaveBeenCalled();
  resize(SCREEN - KEYBOARD);
  const { y } = scrollTo.mock.lastCall![0] as { y: number };
  expect(y).toBeGreaterThan(field.top + field.height - (SCREEN - KEYBOARD));
  fireEvent.scroll(page, { nativeEvent: { contentOffset: { y } } });

  field.top = y + 20;
  fireEvent(page, 'focus');
  expect(scrollTo).toHaveBeenCalledTimes(1);
  hideKeyboard();
});

test('over a keyboard that leaves little room a dialog scrolls its buttons, and its field stays mounted', () => {
  const mount = jest.fn();
  function Remarks() {
    useEffect(() => mount(), []);
    return <TextInput label="Remarks" />;
  }
  render(
    <>
      <Dialog open title="Reached?" footer={<Text>Confirm</Text>} onClose={() => {}}>
        <Remarks />
      </Dialog>
      <OverlayHost />
    </>,
  );
  const scrolls = () => within(screen.UNSAFE_getByType(ScrollView)).queryByText('Confirm') !== null;

  typeInto('Remarks');
  expect(scrolls()).toBe(false);
  typeInto('Remarks', SCREEN - 340);
  expect(scrolls()).toBe(true);
  hideKeyboard();
  expect(scrolls()).toBe(false);
  expect(mount).toHaveBeenCalledTimes(1);
});
