import type { CardRow } from '../cards/record-card';
import type { RowArea } from './records';

/** The lines that name an area on its card. The last one leads down, unless it's a PIN code. */
export const areaRows = ({ state, district, pin }: RowArea, onDown?: () => void): CardRow[] => [
  { label: 'State', value: state, onPress: district || pin ? undefined : onDown },
  {
    label: 'District',
    value: district,
    onPress: pin ? undefined : onDown,
    when: Boolean(district),
  },
  { label: 'Pincode', value: pin, when: Boolean(pin) },
];
