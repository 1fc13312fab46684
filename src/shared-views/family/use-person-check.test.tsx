import { render } from '@testing-library/react-native';

import { toastRef } from '@/common/toast';
import type { FamilyCodeMember } from '@/session/records';
import { PrimaryButton } from '@/ui/buttons';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait } from '../../../tests/screen';
import { usePersonCheck } from './use-person-check';

const onSure = jest.fn();

type Props = { family: FamilyCodeMember[]; forVisit: boolean };

function Family({ family, forVisit }: Props) {
  const { check, question } = usePersonCheck({ name: 'Fanindra Das', onSure, forVisit });
  return (
    <>
      {family.map((person) => (
        <PrimaryButton key={person.mem_key} title={person.mem_name} onPress={() => check(person)} />
      ))}
      {question}
      <OverlayHost />
    </>
  );
}

const person = (mem_name: string, last?: string | number): FamilyCodeMember => ({
  mem_key: mem_name,
  mem_name,
  mem_surname: 'Das',
  mem_last_transaction_date: last,
});

const show = jest.fn();
beforeEach(() => {
  jest.clearAllMocks();
  toastRef.current = { show };
});

test.each([
  ['0', true, false],
  [0, false, false],
  [undefined, false, false],
  [undefined, true, true],
])(
  'with a last offering of %j, for a visit: %s, a person can be taken: %s',
  (last, forVisit, taken) => {
    render(<Family family={[person('Phanindra', last)]} forVisit={forVisit} />);
    press('Phanindra');
    expect(onSure).toHaveBeenCalledTimes(taken ? 1 : 0);
    expect(show).toHaveBeenCalledTimes(taken ? 0 : 1);
  },
);

test('a person whose name differs is confirmed first, even after another one was confirmed', async () => {
  const family = ['Kamala', 'Gopal', 'Phanindra'].map((name) => person(name, '2026-01-01'));
  render(<Family family={family} forVisit />);
  press('Kamala');
  await wait();
  expect(onSure).not.toHaveBeenCalled();
  press('Yes, Continue');
  await wait();
  press('Gopal');
  await wait();
  press('No, cancel');
  await wait();
  press('Phanindra');
  expect(onSure.mock.calls).toEqual([[family[0]], [family[2]]]);
});
