import { render, screen } from '@testing-library/react-native';

import { Pressable } from './pressable';

test('Android is told when a button is no longer disabled', () => {
  const { rerender } = render(<Pressable role="button" disabled />);
  rerender(<Pressable role="button" />);
  expect(screen.getByRole('button').props.accessibilityState.disabled).toBe(false);
});
