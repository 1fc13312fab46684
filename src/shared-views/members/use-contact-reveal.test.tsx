import { render, screen } from '@testing-library/react-native';
import { Pressable } from 'react-native';

import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../tests/screen';
import { useContactReveal } from './use-contact-reveal';

test.each([
  ['9812345678', '9812345678'],
  [9812345678, '9812345678'],
  [0, 'There is no contact number'],
  [undefined, 'There is no contact number'],
])('the number %j is asked for after the consent and shows as "%s"', async (number, shown) => {
  const numberOf = jest.fn(async () => number);
  function Screen() {
    const { reveal, dialog } = useContactReveal({ allowed: true, numberOf });
    return (
      <>
        <Pressable role="button" aria-label="Contact" onPress={() => reveal?.('110001')} />
        {dialog}
        <OverlayHost />
      </>
    );
  }
  render(<Screen />, { wrapper: WithQueries });
  press('Contact');
  await wait();
  expect(numberOf).not.toHaveBeenCalled();
  press('Yes, view contact');
  await wait();
  screen.getByText(shown);
});
