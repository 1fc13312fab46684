import { useDeferredValue, useState } from 'react';
import Animated, { css } from 'react-native-reanimated';

import type { HeaderIcon } from '@/ui/headers';
import { SearchField } from '@/ui/forms/search-field';
import { AppImages } from '@/ui/icons/images';

/**
 * Narrows the rows on the phone to those that hold a text in one of the fields. It goes on doing so
 * while its box is hidden; the icon tells it then.
 */
export function useRowSearch<Row>(rows: Row[], fields: readonly (keyof Row)[] | undefined) {
  const [open, setOpen] = useState(false);
  const [typed, setTyped] = useState('');
  // The typed letter shows first: there may be thousands of rows.
  const text = useDeferredValue(typed).trim().toLowerCase();
  if (!fields) return {};

  const holds = (row: Row) =>
    fields.some((field) =>
      String(row[field] ?? '')
        .toLowerCase()
        .includes(text),
    );
  const icon: HeaderIcon = {
    label: 'Search',
    path: AppImages.MasterSearch,
    badge: text && !open ? 1 : 0,
    onPress: () => setOpen(!open),
  };
  const box = open && (
    <Animated.View style={sliding.in}>
      <SearchField
        autoFocus
        placeholder="Search in displayed result"
        value={typed}
        onChangeText={setTyped}
      />
    </Animated.View>
  );
  return { icon, box, shown: text ? rows.filter(holds) : undefined };
}

const sliding = css.create({
  in: {
    animationName: {
      from: { opacity: 0, transform: [{ translateX: -300 }] },
      to: { opacity: 1, transform: [{ translateX: 0 }] },
    },
    animationDuration: 300,
  },
});
