import { render, screen } from '@testing-library/react-native';

import { toastRef } from '@/common/toast';

import { press, wait } from '../../../tests/screen';
import { PrimaryButton } from '../buttons';
import { OverlayHost } from './overlay';
import { useQuestion } from './use-question';

const told = jest.fn();
beforeEach(() => told.mockClear());

function Areas({ remove }: { remove: (area: string) => Promise<string> }) {
  const { ask, question } = useQuestion({
    wording: ({ area }: { area: string }) => ({
      title: `Remove ${area}?`,
      confirmTitle: 'Yes, delete',
    }),
    write: ({ area }) => remove(area),
    onDone: (answer, { area }) => told('done', answer, area),
    then: (answer) => told('gone', answer),
  });
  return (
    <>
      <PrimaryButton title="Puri" onPress={() => ask({ area: 'Puri' })} />
      <PrimaryButton title="Nadia" onPress={() => ask({ area: 'Nadia' })} />
      {question}
      <OverlayHost />
    </>
  );
}

test('a question stays until its write went through, and keeps its words while it fades', async () => {
  toastRef.current = { show: told };
  const remove = jest.fn(async (area: string) => `${area} removed`);
  remove.mockRejectedValueOnce(new Error('No connection'));
  render(<Areas remove={remove} />);
  press('Puri');
  await wait();
  press('Yes, delete');
  await wait();
  screen.getByText('Remove Puri?');
  expect(told.mock.calls).toEqual([[expect.objectContaining({ text: 'No connection' })]]);
  told.mockClear();

  press('Yes, delete');
  await wait(100);
  expect(told.mock.calls).toEqual([['done', 'Puri removed', 'Puri']]);
  screen.getByText('Remove Puri?', { includeHiddenElements: true });
  await wait();
  expect(screen.queryByText('Remove Puri?')).toBeNull();
  expect(told).toHaveBeenLastCalledWith('gone', 'Puri removed');
});

test('a user who has left the screen is told that the write has succeeded', async () => {
  let answer = () => {};
  const remove = () => new Promise<string>((resolve) => (answer = () => resolve('Gone')));
  const { unmount } = render(<Areas remove={remove} />);
  press('Puri');
  await wait();
  press('Yes, delete');
  unmount();
  answer();
  await wait();
  expect(told.mock.calls).toEqual([['done', 'Gone', 'Puri']]);
});

test.each([
  ['leaves the question about another record open', 'Nadia', 1],
  ['closes the same question if it was asked again', 'Puri', 0],
])('after a question was closed, the late response to its write %s', async (_, next, open) => {
  const answers: (() => void)[] = [];
  render(<Areas remove={(area) => new Promise((resolve) => answers.push(() => resolve(area)))} />);
  press('Puri');
  await wait();
  press('Yes, delete');
  press('No, cancel');
  await wait();
  press(next);
  await wait();
  answers[0]();
  await wait();
  expect(screen.queryAllByText(`Remove ${next}?`)).toHaveLength(open);
});
