import { render, screen } from '@testing-library/react-native';

import { Icon, type IconType } from './icon';

// The fonts drop and rename glyphs between versions, and then draw a question mark.
test.each<[IconType, string]>([
  ['AntDesign', 'close'],
  ['AntDesign', 'closecircleo'],
  ['AntDesign', 'search1'],
  ['Entypo', 'camera'],
  ['Feather', 'eye-off'],
  ['FontAwesome', 'angle-down'],
  ['FontAwesome6', 'check'],
  ['Fontisto', 'angle-right'],
  ['Ionicons', 'chevron-back-sharp'],
  ['MaterialCommunityIcons', 'exclamation-thick'],
  ['MaterialIcons', 'keyboard-arrow-down'],
  ['Octicons', 'shield-check'],
])('%s draws "%s"', async (type, name) => {
  render(<Icon type={type} name={name} size={24} color="black" />);
  const glyph = await screen.findByText(/./, { includeHiddenElements: true });
  expect(glyph).not.toHaveTextContent('?');
});
