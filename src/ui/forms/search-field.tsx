import { useLayoutEffect, useRef, type ComponentProps } from 'react';

import { shieldTouchLater } from '../shield';
import { TextInput } from './text-input';

type Props = Omit<ComponentProps<typeof TextInput>, 'icon' | 'onSubmitEditing'> & {
  value: string;
  onChangeText: (text: string) => void;
  /** Called by the keyboard's search key, and by the magnifier where `searched` is given. */
  onSearch?: () => void;
  /** What the cross does, where that is more than emptying the field. */
  onClear?: () => void;
  /** For a search that waits for a press: true once its answer is there, which the cross clears. */
  searched?: boolean;
};

/** A field to search by: a magnifier while it is empty, then a cross that empties it. */
export function SearchField({ onSearch, onClear, searched, ...input }: Props) {
  const { label, placeholder, value, onChangeText } = input;
  const waits = searched !== undefined;
  // A second tap on one icon must not press the other, which may come much later with the answer.
  const shieldIcon = useRef<() => void>(undefined);
  useLayoutEffect(() => {
    shieldIcon.current?.();
    shieldIcon.current = undefined;
  }, [searched]);
  const pressIcon = (press?: () => void) => () => {
    shieldIcon.current = shieldTouchLater();
    press?.();
  };
  function submit() {
    // The search of an earlier press may have failed, and left its shield behind.
    shieldIcon.current = undefined;
    onSearch?.();
  }

  return (
    <TextInput
      returnKeyType="search"
      autoCorrect={false}
      {...input}
      onSubmitEditing={onSearch && submit}
      icon={
        (searched ?? value)
          ? {
              name: 'close-circle',
              type: 'Ionicons',
              label: `Clear ${waits ? 'search' : (label ?? placeholder ?? 'search')}`,
              onPress: pressIcon(onClear ?? (() => onChangeText(''))),
            }
          : {
              name: 'search',
              type: 'Ionicons',
              ...(waits && { label: 'Search', onPress: pressIcon(onSearch) }),
            }
      }
    />
  );
}
