import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { wait } from '../../../tests/screen';
import { NewPasswordFields, useNewPassword } from './new-password';

function Fields() {
  const { fields, accepted } = useNewPassword({});
  return (
    <NewPasswordFields
      {...fields}
      first={{ label: 'Password', placeholder: '' }}
      second={{ label: accepted ? 'Accepted' : 'Repetition', placeholder: '' }}
    />
  );
}

test('a password manager may fill both fields at once', async () => {
  render(<Fields />);
  await wait();
  act(() => {
    for (const label of ['Password', 'Repetition']) {
      fireEvent.changeText(screen.getByLabelText(label), 'Kamala#2026');
    }
  });
  screen.getByLabelText('Accepted');
});
