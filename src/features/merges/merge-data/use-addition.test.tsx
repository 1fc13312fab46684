import { act, renderHook } from '@testing-library/react-native';

import { useForm } from '@/common/form';

import { uniquePush } from './request';
import { useAddition } from './use-addition';

type Form = { added: string[] };

/** A request for Asha Sen, and the answers that the service still owes. */
function begin() {
  const answers: (() => void)[] = [];
  const { result } = renderHook(() => {
    const form = useForm<Form>({ added: [] });
    const addition = useAddition<string>({
      name: 'Asha Sen',
      nameOf: () => 'Asha Sen',
      sounds: 2,
      refusalOf: () => undefined,
      closesAtOnce: true,
      check: () => new Promise<void>((resolve) => answers.push(resolve)),
      keyOf: (serial) => serial,
      onAdmitted: (serial) =>
        form.setFields(({ added }) => ({
          added: uniquePush(added, serial, (one, other) => one === other),
        })),
    });
    return { ...addition, added: form.state.data.added };
  });
  return { request: result, answers };
}

test('serial numbers admitted at the same moment are all added, each only once', async () => {
  const { request, answers } = begin();
  act(() => request.current.openSearch());
  act(() => request.current.add('1'));
  act(() => request.current.add('1'));
  expect(request.current.search.open).toBe(false);
  act(() => request.current.openSearch());
  act(() => request.current.add('2'));
  act(() => request.current.openSearch());
  expect(answers).toHaveLength(2);
  await act(async () => answers.forEach((answer) => answer()));
  expect(request.current.added).toEqual(['1', '2']);
  // The worker is at the next search already.
  expect(request.current.search.open).toBe(true);
});
