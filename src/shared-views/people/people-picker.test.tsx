import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState, type ReactNode, type SetStateAction } from 'react';

import { BlockSubmit } from '@/ui/forms/use-block-submit';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { ritwiks, workers } from './lists';
import { PeoplePicker } from './people-picker';

function Field({ onUnknown }: { onUnknown?: () => void }) {
  const [text, setText] = useState('');
  return (
    <PeoplePicker
      people={workers}
      placeholder="Add worker"
      searchPlaceholder="Search worker name"
      text={text}
      onChangeText={setText}
      onPick={() => setText('')}
      onUnknown={onUnknown}
    />
  );
}

test('a pasted name is searched by its first three letters, and small edits start no new search', async () => {
  let connected = false;
  const requests = playService(({ url }) => {
    const fullName = url.endsWith('/Sha') ? 'Sharma' : 'Banerjee';
    return connected ? sealed({ data: [{ fullName, ritwikCode: 'R1' }] }) : 'no connection';
  });
  const asked = () => requests.map(({ url }) => url.split('/').pop());
  render(
    <>
      <Field />
      <OverlayHost />
    </>,
    { wrapper: WithQueries },
  );
  async function write(name: string) {
    fireEvent.changeText(screen.getAllByPlaceholderText(/worker/).at(-1)!, name);
    await wait(9000);
  }

  await write('Sharm');
  const failed = asked().length;
  connected = true;
  for (const name of ['Sharma', 'Sharm', 'Sharma']) await write(name);
  for (const name of ['Sharma', 'S', 'Sh']) {
    await write(name);
    screen.getByRole('button', { name: 'Sharma' });
  }
  await write('Banerjee');
  press('Banerjee');
  await wait();
  expect(screen.queryByText('Banerjee')).toBeNull();
  // The user looks for another worker of that name.
  await write('Banerjee');
  press('Close');
  await wait();
  expect(screen.queryByRole('button', { name: 'Banerjee' })).toBeNull();
  await write('Banik');
  await write('Banerjee');
  screen.getByRole('button', { name: 'Banerjee' });
  expect(asked().slice(failed)).toEqual(['Sha', 'Ban', 'Ban', 'Ban', 'Ban']);

  // The user picks a row while the next search is still waiting.
  fireEvent.changeText(screen.getByPlaceholderText('Search worker name'), 'Banrje');
  press('Banerjee');
  await wait(9000);
  expect(screen.queryByRole('button', { name: 'Banerjee' })).toBeNull();
});

test('a form is blocked while people are searched for, and free again however the search ends', async () => {
  let blocks = 0;
  const count = (change: SetStateAction<number>) => {
    blocks = typeof change === 'function' ? change(blocks) : change;
  };
  const answers = { Sha: sealed({ data: [] }), Das: sealed({ message: 'Down' }, 500) };
  playService(async ({ url }) => {
    await new Promise((resolve) => setTimeout(resolve, 3000));
    return answers[url.split('/').pop() as keyof typeof answers];
  });
  const page = (fields: ReactNode) => (
    <>
      <BlockSubmit value={count}>{fields}</BlockSubmit>
      <OverlayHost />
    </>
  );
  render(page(<Field />), { wrapper: WithQueries });
  const write = (name: string) =>
    fireEvent.changeText(screen.getAllByPlaceholderText(/worker/).at(-1)!, name);

  const ends: [string, string, () => unknown][] = [
    ['nobody was found', 'Sha', () => wait(4000)],
    ['the search failed', 'Das', () => wait(4000)],
    ['the field was emptied', 'Sha', () => write('')],
    ['the field is gone', 'Sha', () => screen.rerender(page(null))],
  ];
  for (const [end, name, come] of ends) {
    expect([end, blocks]).toEqual([end, 0]);
    write(name.slice(0, 2));
    expect([end, blocks]).toEqual([end, 0]);
    write(name);
    expect([end, blocks]).toEqual([end, 1]);
    await wait(2000);
    expect([end, blocks]).toEqual([end, 1]);
    await come();
    expect([end, blocks]).toEqual([end, 0]);
  }

  screen.rerender(page(<Field onUnknown={() => {}} />));
  write('Sha');
  expect(['what is typed counts', blocks]).toEqual(['what is typed counts', 0]);
});

test('two people who look the same in the list are told apart by their codes, and only a tap picks one', async () => {
  const ritwik = (wfn: string, rc: string) => ({ wfn, rc, dst: 'NADIA' });
  playService(() =>
    sealed({
      data: [ritwik('Dilip Dey', 'R1'), ritwik('Dilip Roy', 'R3'), ritwik('DILIP ROY', 'R4')],
    }),
  );
  const onPick = jest.fn();
  function Ritwik() {
    const [text, setText] = useState('');
    return (
      <PeoplePicker
        people={ritwiks}
        placeholder="Type ritwik name"
        searchPlaceholder="Search ritwik name"
        text={text}
        onChangeText={setText}
        onPick={onPick}
      />
    );
  }
  render(
    <>
      <Ritwik />
      <OverlayHost />
    </>,
    { wrapper: WithQueries },
  );
  fireEvent.changeText(screen.getByPlaceholderText('Type ritwik name'), 'Dil');
  await wait();
  screen.getByRole('button', { name: 'Dilip Dey (Nadia)' });
  screen.getByRole('button', { name: 'Dilip Roy (Nadia) Code: R3' });
  // The person who is meant may have the same name, but not be in the service's list.
  fireEvent.changeText(screen.getByPlaceholderText('Search ritwik name'), 'Dilip Dey');
  press('Close');
  await wait();
  expect(onPick).not.toHaveBeenCalled();
});
