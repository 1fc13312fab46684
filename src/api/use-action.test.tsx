import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { useState, type ContextType, type ReactNode } from 'react';
import { Pressable, Text, TextInput } from 'react-native';

import { dismissToastRef, toastRef } from '@/common/toast';
import { KeepMounted } from '@/common/use-keep-mounted';

import { wait } from '../../tests/screen';
import { playService, sealed } from '../../tests/service';
import { messageOf } from './answers';
import { postAPI } from './client';
import { URLS } from './urls';
import { useAction } from './use-action';

const show = jest.fn();
const end = jest.fn();
const failed = jest.fn();
beforeEach(() => {
  toastRef.current = { show };
  dismissToastRef.current = end;
  jest.clearAllMocks();
});

/** A form as the features write them. */
function NoteForm() {
  const [note, setNote] = useState('');
  const { run, busy } = useAction(
    async (text: string) => messageOf(await postAPI(URLS.addToReach, { body: { note: text } })),
    {
      onSuccess: (message) => {
        setNote('');
        show({ text: message });
      },
      onFailure: failed,
    },
  );
  return (
    <>
      <TextInput aria-label="Note" value={note} onChangeText={setNote} />
      <Pressable role="button" onPress={() => run(note)}>
        <Text>{busy ? 'Saving' : 'Save'}</Text>
      </Pressable>
    </>
  );
}

const typeNote = () => fireEvent.changeText(screen.getByLabelText('Note'), 'Met at home');
const press = () => fireEvent.press(screen.getByRole('button'));

const html = '<!doctype html><html><body><h1>502</h1></body></html>';

test.each([
  ['no connection', 'no connection' as const, 'Unable to reach the server. Check your connection.'],
  ['no answer', 'no answer' as const, 'The request timed out. Please try again.'],
  ['a refusal', sealed({ message: 'Not allowed here' }, 401), 'Not allowed here'],
  ['a broken server’s page', { status: 500, text: html }, 'Request failed'],
  ['an answer that can’t be read', { status: 200, text: html }, 'Something went wrong'],
  ['a message that is no text', sealed({ message: { code: 5 } }, 400), 'Something went wrong'],
])('a write that meets %s keeps what was typed and says why', async (_, reply, text) => {
  const replies = [reply, sealed({ message: 'Saved' })];
  const requests = playService(() => replies.shift()!);
  render(<NoteForm />);
  typeNote();
  press();
  press();
  await wait(60_000);
  expect(requests).toHaveLength(1);
  expect(show.mock.calls).toEqual([[{ type: 'error', text }]]);
  expect(screen.getByLabelText('Note').props.value).toBe('Met at home');
  expect(end).not.toHaveBeenCalledWith(text);

  press();
  await wait(0);
  expect(end).toHaveBeenLastCalledWith(text);
  expect(requests.map(({ body }) => body)).toEqual(Array(2).fill('{"note":"Met at home"}'));
  expect(show).toHaveBeenLastCalledWith({ text: 'Saved' });
  expect(screen.getByLabelText('Note').props.value).toBe('');
  expect(failed.mock.calls).toEqual([['Met at home']]);
});

test.each(['OK', '"OK"', ''])('a write that is answered with "%s" is done', async (text) => {
  playService(() => ({ status: 200, text }));
  render(<NoteForm />);
  typeNote();
  press();
  await wait(0);
  expect(show.mock.calls).toEqual([[{ text: '' }]]);
});

test('an answer that comes after the screen was left changes nothing', async () => {
  let answer = () => {};
  const saved = sealed({ message: 'Saved' });
  playService(() => new Promise((resolve) => (answer = () => resolve(saved))));
  render(<NoteForm />);
  typeNote();
  press();
  await wait(0);
  expect(screen.getByText('Saving')).toBeTruthy();
  screen.unmount();
  answer();
  await wait(0);
  expect(show).not.toHaveBeenCalled();
});

test('a failure after the screen was left says whose record it is about', async () => {
  let fail = () => {};
  playService(() => new Promise((resolve) => (fail = () => resolve('no connection'))));
  const { result, unmount } = renderHook(() =>
    useAction((name: string) => postAPI(URLS.addToReach, { body: { name } }), {
      about: (name) => `Reach of ${name}`,
    }),
  );
  await act(() => {
    result.current.run('Asha Das');
    return wait(0);
  });
  unmount();
  fail();
  await wait(0);
  const text = 'Reach of Asha Das: Unable to reach the server. Check your connection.';
  expect(show.mock.calls).toEqual([[{ type: 'error', text, duration: 4000 }]]);
});

test('writes about different records run side by side, and each success handler sees the latest rows', async () => {
  const answers: (() => void)[] = [];
  const requests = playService(
    () => new Promise((resolve) => answers.push(() => resolve(sealed({ message: 'Saved' })))),
  );
  const { result } = renderHook(() => {
    const [rows, setRows] = useState(['a', 'b', 'c']);
    const like = useAction((id: string) => postAPI(URLS.addToReach, { body: { id } }), {
      keyOf: (id) => id,
      onSuccess: (_, id) => setRows(rows.filter((row) => row !== id)),
    });
    return { rows, ...like };
  });
  await act(() => {
    result.current.run('a');
    result.current.run('a');
    result.current.run('b');
    return wait(0);
  });
  expect(requests.map(({ body }) => body)).toEqual(['{"id":"a"}', '{"id":"b"}']);
  answers[0]();
  await wait(0);
  expect(['a', 'b', 'c'].map(result.current.isBusy)).toEqual([false, true, false]);
  answers[1]();
  await wait(0);
  expect([result.current.rows, result.current.busy]).toEqual([['c'], false]);
});

test('data that has not arrived outlives its screen, and keeps a reopened page mounted until it has', async () => {
  let reasonsToStay = 0;
  const count: ContextType<typeof KeepMounted> = (change) => {
    reasonsToStay = typeof change === 'function' ? change(reasonsToStay) : change;
  };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <KeepMounted value={count}>{children}</KeepMounted>
  );
  const open = () =>
    renderHook(
      () =>
        useAction((id: string, note: string) => postAPI(URLS.addToReach, { body: { id, note } }), {
          name: 'reach',
          keyOf: (id) => id,
        }),
      { wrapper },
    );
  const replies = ['no connection' as const, sealed({})];
  playService(() => replies.shift()!);
  const left = open();
  await act(() => left.result.current.run('a', 'Met at home'));
  left.unmount();
  expect(reasonsToStay).toBe(0);

  const { result } = open();
  expect([result.current.unsent('a'), reasonsToStay]).toEqual([['a', 'Met at home'], 1]);
  await act(() => result.current.run('a', 'Met at home'));
  expect([result.current.unsent('a'), reasonsToStay]).toEqual([undefined, 0]);
});
