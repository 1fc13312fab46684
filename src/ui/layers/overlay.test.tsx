import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Keyboard } from 'react-native';

import { toastRef } from '@/common/toast';

import { press, pressBack, wait } from '../../../tests/screen';
import { PrimaryButton } from '../buttons';
import { TextInput } from '../forms/text-input';
import { PrimaryText } from '../text';
import { Dialog } from './dialog';
import { OverlayHost } from './overlay';
import { Sheet } from './sheet';

const titles = () =>
  ['Screen', 'Sheet body', 'Question'].filter((text) => screen.queryByText(text) !== null);

const log = jest.fn();
beforeEach(() => log.mockClear());

function NameField() {
  const [name, setName] = useState('');
  return <TextInput label="Name" value={name} onChangeText={setName} />;
}

function Row({ broken }: { broken: boolean }) {
  if (broken) throw new Error('A bad row');
  return null;
}

/** A screen whose sheet asks a question of its own. */
function Screen({ broken = false }) {
  const [sheet, setSheet] = useState(false);
  const [question, setQuestion] = useState(false);
  return (
    <>
      <PrimaryText>Screen</PrimaryText>
      <PrimaryButton title="Open" onPress={() => setSheet(true)} />
      <Sheet
        open={sheet}
        height="50%"
        onClose={() => setSheet(false)}
        onClosed={() => log('sheet gone')}
      >
        <PrimaryText>Sheet body</PrimaryText>
        <Row broken={broken} />
        <NameField />
        <PrimaryButton title="Ask" onPress={() => setQuestion(true)} />
        <Dialog
          open={question}
          onClose={() => setQuestion(false)}
          onClosed={() => log('question gone')}
        >
          <PrimaryText>Question</PrimaryText>
        </Dialog>
      </Sheet>
      <OverlayHost />
    </>
  );
}

test('back closes the layers from the top, and each tells when it is gone', async () => {
  render(<Screen />);
  press('Open');
  await wait();
  press('Ask');
  await wait();
  // The sheet is out of reach while the question lies over it.
  expect(titles()).toEqual(['Screen', 'Question']);
  pressBack();
  await wait(199);
  expect(log).not.toHaveBeenCalled();
  await wait();
  expect(titles()).toEqual(['Screen', 'Sheet body']);
  pressBack();
  await wait();
  expect(titles()).toEqual(['Screen']);
  expect(log.mock.calls).toEqual([['question gone'], ['sheet gone']]);
});

test.each([
  [false, 1],
  [true, 0],
])(
  'an opening sheet closes the keyboard, unless the user goes on typing in it (takesTyping: %s)',
  (takesTyping, times) => {
    const dismiss = jest.spyOn(Keyboard, 'dismiss').mockClear();
    render(
      <Sheet open takesTyping={takesTyping} height="90%" onClose={log}>
        {null}
      </Sheet>,
    );
    expect(dismiss).toHaveBeenCalledTimes(times);
  },
);

test('a closing layer is out of reach before it is gone', async () => {
  render(<Screen />);
  press('Open');
  await wait();
  pressBack();
  expect(titles()).toEqual(['Screen']);
  expect(log).not.toHaveBeenCalled();
});

test.each([1000, 100])('a sheet that opens again after %i ms has empty fields', async (ms) => {
  render(<Screen />);
  press('Open');
  await wait();
  fireEvent.changeText(screen.getByLabelText('Name'), 'Asha');
  pressBack();
  await wait(ms);
  press('Open');
  await wait();
  expect(screen.getByLabelText('Name').props.value).toBe('');
});

test('a layer whose content fails to render closes without the screen below, and can be opened again', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  toastRef.current = { show: log };
  const { rerender } = render(<Screen broken />);
  press('Open');
  await wait();
  expect(titles()).toEqual(['Screen']);
  expect(log).toHaveBeenCalledWith(expect.objectContaining({ text: 'Something went wrong' }));
  rerender(<Screen />);
  press('Open');
  await wait();
  expect(titles()).toEqual(['Screen', 'Sheet body']);
});
