import { digits, PIN_LENGTH } from '@/common/input';
import { usePins } from '@/shared-views/areas/places';
import type { Area } from '@/shared-views/areas/records';
import { TextInput } from '@/ui/forms/text-input';

type Props = {
  placeholder: string;
  area: Area;
  pin: string;
  onChange: (pin: string) => void;
  /** Runs at the keyboard's search key. Only a filter needs it. */
  onSearch?: () => void;
};

export function PinCodeField({ placeholder, area, pin, onChange, onSearch }: Props) {
  const { data } = usePins(area);
  const isWrong = pin.length === PIN_LENGTH && data !== undefined && !data.includes(pin);
  return (
    <TextInput
      placeholder={placeholder}
      keyboardType="number-pad"
      value={pin}
      clean={(text) => digits(text, PIN_LENGTH)}
      onChangeText={onChange}
      returnKeyType={onSearch && 'search'}
      onSubmitEditing={onSearch}
      error={isWrong ? 'Invalid pincode' : null}
      icon={
        pin
          ? {
              name: 'close-circle',
              type: 'Ionicons',
              label: 'Clear pincode',
              onPress: () => onChange(''),
            }
          : undefined
      }
    />
  );
}
