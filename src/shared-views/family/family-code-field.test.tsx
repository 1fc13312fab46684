import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { toastRef } from '@/common/toast';
import { OverlayHost } from '@/ui/layers/overlay';

import { wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { FamilyCodeField } from './family-code-field';

const kamala = {
  mem_key: '51',
  mem_name: 'Kamala',
  mem_surname: 'Das',
  mem_last_transaction_date: '5 Mar 2024',
};

function Form({ tellsAnswer }: { tellsAnswer: boolean }) {
  const [code, setCode] = useState('');
  return (
    <>
      <FamilyCodeField
        label="Family code"
        name="Kamala Das"
        code={code}
        onChange={setCode}
        onLink={() => {}}
        linked={false}
        tellsAnswer={tellsAnswer}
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

const type = (code: string) => fireEvent.changeText(screen.getByLabelText('Family code'), code);

test.each([true, false])('what the service says of a code is told: %s', async (tellsAnswer) => {
  playService(() => sealed({ data: [kamala], message: 'Two members found' }));
  render(<Form tellsAnswer={tellsAnswer} />, { wrapper: WithQueries });
  type('500000000000');
  await wait();
  screen.getByRole('radio', { name: /^Kamala Das/ });
  const told = [[expect.objectContaining({ text: 'Two members found' })]];
  expect(show.mock.calls).toEqual(tellsAnswer ? told : []);
});
