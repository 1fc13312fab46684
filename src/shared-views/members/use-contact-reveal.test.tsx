import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';

import { OverlayHost } from '@/ui/layers/overlay';
import { Pressable } from '@/ui/pressable';

import { press, wait, WithQueries } from '../../../tests/screen';
import { useContactReveal } from './use-contact-reveal';

type Props = { numberOf: () => Promise<string | number | string[] | undefined> };

function Screen({ numberOf }: Props) {
  const { reveal, dialog } = useContactReveal({ allowed: true, numberOf });
  return (
    <>
      <Pressable role="button" aria-label="Contact" onPress={() => reveal?.('110001')} />
      {dialog}
      <OverlayHost />
    </>
  );
}

test.each([
  ['9812345678', '9812345678'],
  [9812345678, '9812345678'],
  [0, 'There is no contact number'],
  [undefined, 'There is no contact number'],
])('the number %j is asked for after the consent and shows as "%s"', async (number, shown) => {
  const numberOf = jest.fn(async () => number);
  render(<Screen numberOf={numberOf} />, { wrapper: WithQueries });
  press('Contact');
  await wait();
  expect(numberOf).not.toHaveBeenCalled();
  press('Yes, view contact');
  await wait();
  screen.getByText(shown);
});

test('a double tap on the consent calls nobody', async () => {
  const dial = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  render(<Screen numberOf={async () => '9812345678'} />, { wrapper: WithQueries });
  press('Contact');
  await wait();
  press('Yes, view contact');
  await wait(100);
  press('call now');
  expect(dial).not.toHaveBeenCalled();
  await wait();
  press('call now');
  expect(dial).toHaveBeenCalledWith('tel:9812345678');
});

test('a second phone number has a call button of its own', async () => {
  const dial = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  render(<Screen numberOf={async () => ['9812345678', '9830012345']} />, { wrapper: WithQueries });
  press('Contact');
  await wait();
  press('Yes, view contact');
  await wait();
  fireEvent.press(screen.getAllByRole('button', { name: 'call now' })[1]);
  expect(dial).toHaveBeenLastCalledWith('tel:9830012345');
});
