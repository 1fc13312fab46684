import { digits } from '@/common/input';
import type { AddressAttribute } from '@/session/records';
import { TextInput } from '@/ui/forms/text-input';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';

import { INDIA } from './countries';
import type { usePinPlaces } from './use-pin-places';

type Props = {
  label: string;
  placeholder: string;
  pin: string | null | undefined;
  onChange: (pin: string) => void;
  onLeave?: () => void;
  /** What `usePinPlaces` says of this code. */
  places: ReturnType<typeof usePinPlaces>;
  country?: AddressAttribute;
  error?: string | null;
  readOnly?: boolean;
  highlighted?: boolean;
  /** Adds a button that clears the field, as in a filter. */
  onClear?: () => void;
};

/** A postal code. While it is looked up to fill in an empty state, submit is blocked. */
export function PinField(props: Props) {
  const { label, placeholder, pin, onChange, onLeave, places, error, readOnly, highlighted } =
    props;
  const { country = INDIA, onClear } = props;
  const { looking, problem, again } = places;
  useBlockSubmit(looking);

  const cross = onClear && { name: 'close-circle', label: `Clear ${label}`, onPress: onClear };
  const retry = { name: 'refresh', label: `Look up ${label} again`, onPress: again };
  const icon = problem && again ? retry : pin ? cross : undefined;

  return (
    <TextInput
      label={label}
      placeholder={placeholder}
      keyboardType="number-pad"
      textContentType="postalCode"
      value={pin ?? ''}
      clean={(text) => digits(text, Number(country.pinLength) || undefined)}
      onChangeText={(typed) => {
        if (typed !== (pin ?? '')) onChange(typed);
      }}
      onBlur={onLeave}
      error={error || problem}
      busy={looking}
      icon={icon && { ...icon, type: 'Ionicons' }}
      readOnly={readOnly}
      highlighted={highlighted}
    />
  );
}
