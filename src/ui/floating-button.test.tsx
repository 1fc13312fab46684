import { render, screen, userEvent } from '@testing-library/react-native';

import { wait } from '../../tests/screen';
import { FloatingButton } from './floating-button';

test('a button that slides in takes no tap that was meant for what lies below', async () => {
  const onPress = jest.fn();
  const icon = { name: 'add', type: 'MaterialIcons' } as const;
  const button = (away: boolean) => <FloatingButton {...{ title: 'Add', icon, away, onPress }} />;
  const { rerender } = render(button(true));
  await wait();
  const tap = () => userEvent.press(screen.getByRole('button', { name: 'Add' }));
  rerender(button(false));
  await tap();
  expect(onPress).not.toHaveBeenCalled();
  await wait(200);
  await tap();
  expect(onPress).toHaveBeenCalledTimes(1);
});
