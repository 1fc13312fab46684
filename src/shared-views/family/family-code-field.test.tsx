import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { toastRef } from '@/common/toast';
import { PrimaryButton } from '@/ui/buttons';
import { OverlayHost } from '@/ui/layers/overlay';
import { PrimaryText } from '@/ui/text';

import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { FamilyCodeField } from './family-code-field';

const CODE = '500000000000';
const kamala = {
  mem_key: '51',
  mem_name: 'Kamala',
  mem_surname: 'Das',
  mem_last_transaction_date: '5 Mar 2024',
};

function Form(props: { tellsAnswer?: boolean; forVisit?: boolean }) {
  const [{ code, serial }, setData] = useState({ code: '', serial: '' });
  return (
    <>
      <FamilyCodeField
        label="Family code"
        name="Kamala Das"
        code={code}
        onChange={(typed) => setData({ code: typed, serial: '' })}
        onLink={({ mem_key }, own) => setData({ code: own, serial: mem_key })}
        linked={serial !== ''}
        {...props}
      />
      <PrimaryText>{`Kept: ${code} ${serial}`}</PrimaryText>
      <PrimaryButton
        title="Load another record"
        onPress={() => setData({ code: '600000000000', serial: '' })}
      />
      <OverlayHost />
    </>
  );
}

const show = jest.fn();
beforeEach(() => {
  jest.clearAllMocks();
  toastRef.current = { show };
});

const told = () => show.mock.calls.map(([{ text }]) => text);
const type = (code: string) => fireEvent.changeText(screen.getByLabelText('Family code'), code);

async function pickKamala() {
  fireEvent.press(screen.getByRole('radio', { name: /^Kamala Das/ }));
  press('Proceed');
  await wait();
}

test.each([true, false])('the service’s message on a code is shown: %s', async (tellsAnswer) => {
  playService(() => sealed({ data: [kamala], message: 'Two members found' }));
  render(<Form tellsAnswer={tellsAnswer} />, { wrapper: WithQueries });
  type(CODE);
  await wait();
  screen.getByRole('radio', { name: /^Kamala Das/ });
  expect(told()).toEqual(tellsAnswer ? ['Two members found'] : []);
});

test('a person found by half a family code is kept only with the full code that the service names', async () => {
  let person: object = { ...kamala, mem_family_code: CODE };
  const requests = playService(() => sealed({ data: [person] }));
  render(<Form />, { wrapper: WithQueries });
  type('5000');
  await wait();
  expect(requests).toHaveLength(0);
  press('Verify family code');
  await wait();
  expect(requests[0].url).toMatch(/\/verifyMembers\/5000$/);
  await pickKamala();
  screen.getByText(`Kept: ${CODE} 51`);

  person = kamala;
  type('5000');
  press('Verify family code');
  await wait();
  await pickKamala();
  screen.getByText('Kept: 5000 ');
  expect(told()).toEqual(['please enter valid family code']);
});

test('a picked person is kept with the code searched for, even if another record has loaded since', async () => {
  playService(() => sealed({ data: [kamala] }));
  render(<Form />, { wrapper: WithQueries });
  type(CODE);
  await wait();
  press('Load another record');
  await pickKamala();
  screen.getByText(`Kept: ${CODE} 51`);
});

test('for a visit half a code is refused', async () => {
  const requests = playService(() => sealed({ data: [kamala] }));
  render(<Form forVisit />, { wrapper: WithQueries });
  type('50000000000');
  press('Verify family code');
  await wait();
  expect(told()).toEqual(['please enter valid family code']);
  expect(requests).toHaveLength(0);
});

test('two persons of one name who gave on the same day are told apart by their codes', async () => {
  const gopal = { ...kamala, mem_key: '53', mem_name: 'Gopal' };
  playService(() => sealed({ data: [kamala, { ...kamala, mem_key: '52' }, gopal] }));
  render(<Form />, { wrapper: WithQueries });
  type(CODE);
  await wait();
  const rows = screen.getAllByRole('radio').map((row) => row.props.accessibilityLabel);
  expect(rows).toEqual([
    'Kamala Das, 5 Mar 2024, Member code: 51',
    'Kamala Das, 5 Mar 2024, Member code: 52',
    'Gopal Das, 5 Mar 2024',
  ]);
});
