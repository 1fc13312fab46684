import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { useForm } from '@/common/form';
import { OnePageForm } from '@/ui/forms/one-page-form';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { workerRule, type WorkerListItem } from './lists';
import { WorkersField } from './workers-field';

const worker = (fullName: string, ritwikCode: string) => ({ fullName, ritwikCode });

type Props = { stored: WorkerListItem[]; onDuplicate?: () => boolean | void };

function Field({ stored, onDuplicate = () => {} }: Props) {
  const [chosen, setChosen] = useState(stored);
  const [text, setText] = useState('');
  return (
    <>
      <WorkersField
        chosen={chosen}
        onChange={setChosen}
        text={text}
        onChangeText={setText}
        placeholder="Add worker"
        searchPlaceholder="Search worker name"
        onDuplicate={onDuplicate}
      />
      <OverlayHost />
    </>
  );
}

const shown = () =>
  screen
    .queryAllByRole('button', { name: /^Remove / })
    .map((button) => button.props.accessibilityLabel);

test('a worker is removed together with all entries of the same code, or alone if he has no code', async () => {
  const stored = [
    worker('Asha Roy', 'R1'),
    worker('Bimal', ''),
    worker('A. Roy', 'R1'),
    worker('Gopal', ''),
  ];
  render(<Field stored={stored} />, { wrapper: WithQueries });
  press('Remove Asha Roy');
  await wait();
  expect(shown()).toEqual(['Remove Bimal', 'Remove Gopal']);
  press('Remove Gopal');
  expect(shown()).toEqual(['Remove Bimal']);
});

test.each([
  ['closes the sheet', undefined],
  ['leaves it open where the form wants that', false],
])('a worker chosen again in the sheet is still listed once, and %s', async (_, answer) => {
  const asha = worker('Asha Roy', 'R1');
  playService(() => sealed({ data: [asha] }));
  const onDuplicate = jest.fn(() => answer);
  render(<Field stored={[asha]} onDuplicate={onDuplicate} />, { wrapper: WithQueries });
  fireEvent.changeText(screen.getByLabelText('Add worker'), 'Ash');
  await wait();
  press('Asha Roy');
  await wait();
  expect(onDuplicate).toHaveBeenCalledWith(asha);
  expect(shown()).toEqual(['Remove Asha Roy']);
  expect(screen.queryByRole('button', { name: 'Asha Roy' }) === null).toBe(answer !== false);
});

test('a form isn’t sent while the name of a worker is typed but not chosen from the sheet', async () => {
  playService(({ url }) =>
    url.endsWith('/Sha') ? sealed({ message: 'Down' }, 500) : sealed({ data: [] }),
  );
  const send = jest.fn();
  function Form() {
    const form = useForm({ worker: '' });
    return (
      <OnePageForm form={form} rules={[workerRule('worker')]} onSubmit={send} busy={false}>
        <WorkersField
          chosen={[]}
          onChange={() => {}}
          text={form.state.data.worker}
          onChangeText={(text) => form.setField('worker', text)}
          error={form.state.errors.worker}
          placeholder="Add worker"
          searchPlaceholder="Search worker name"
          onDuplicate={() => {}}
        />
        <OverlayHost />
      </OnePageForm>
    );
  }
  render(<Form />, { wrapper: WithQueries });
  const write = (name: string) => fireEvent.changeText(screen.getByLabelText('Add worker'), name);
  const reason = () => screen.queryByText('Please search and select worker from sheet');
  for (const name of ['Sh', 'Sharma']) {
    write(name);
    await wait(20_000);
    expect([name, reason()]).toEqual([name, null]);
    press('Submit');
    expect([name, reason()]).not.toEqual([name, null]);
    write('');
    expect([name, reason()]).toEqual([name, null]);
  }
  expect(send).not.toHaveBeenCalled();
  press('Submit');
  expect(send).toHaveBeenCalledTimes(1);
});
