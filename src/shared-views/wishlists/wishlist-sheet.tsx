import { useDeferredValue, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { fuseFilter } from '@/common/search';
import { useThemeColors } from '@/common/theme';
import { PrimaryButton } from '@/ui/buttons';
import { EmptyText } from '@/ui/empty-text';
import { RadioMark } from '@/ui/forms/radio';
import { SearchField } from '@/ui/forms/search-field';
import { Sheet, SheetList } from '@/ui/layers/sheet';
import { Pressable } from '@/ui/pressable';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';

import type { Wishlist } from './wishlist';

type Props = {
  open: boolean;
  onClose: () => void;
  onClosed: () => void;
  /** The name of the row that is to be added. */
  name: string | null | undefined;
  /** Undefined while loading. */
  wishlists: readonly Wishlist[] | undefined;
  emptyText?: string;
  failure: string | null;
  onRetry: () => void;
  onCreate: () => void;
  onAdd: (wishlist: Wishlist) => void;
  /** While the row is being added. */
  busy: boolean;
};

/** The wishlists that a row can go into. */
export function WishlistSheet(props: Props) {
  const { open, onClose, onClosed, name, wishlists = [], failure, onRetry } = props;
  const { emptyText, onCreate, onAdd, busy } = props;
  const [text, setText] = useState('');
  const [chosenId, setChosenId] = useState<Wishlist['id']>();
  // Deferred: the typed letter shows first, then the list re-renders.
  const query = useDeferredValue(text);
  const shown = query.trim() ? fuseFilter(wishlists, query, ['title']) : wishlists;
  const chosen = shown.find(({ id }) => id === chosenId);
  // A wishlist that the search hides is no longer chosen.
  if (chosenId !== undefined && !chosen) setChosenId(undefined);
  const nothing = failure ? (
    <Retry failure={failure} onPress={onRetry} />
  ) : props.wishlists ? (
    <EmptyText>{emptyText}</EmptyText>
  ) : (
    <SkeletonLoader type="wishlist" />
  );

  return (
    <Sheet
      open={open}
      onClose={onClose}
      onClosed={onClosed}
      title="Add to wishlist"
      height="90%"
      header={
        <View style={styles.header}>
          {name ? <PrimaryText>{name}</PrimaryText> : null}
          <SearchField
            placeholder="Search by wishlist name"
            returnKeyType="done"
            autoFocus
            value={text}
            onChangeText={setText}
          />
        </View>
      }
      footer={
        <View style={styles.buttons}>
          <PrimaryButton
            outlined
            title="Create new"
            onPress={() => {
              setChosenId(undefined);
              onCreate();
            }}
            style={styles.button}
          />
          <PrimaryButton
            title="Add to wishlist"
            disabled={!chosen}
            busy={busy}
            onPress={() => chosen && onAdd(chosen)}
            style={styles.button}
          />
        </View>
      }
    >
      <SheetList
        data={shown}
        // Also scrolls up after a reload, because a new wishlist is at the top.
        scrollToTopKey={props.wishlists && query}
        extraData={chosen}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => (
          <RadioButtonWishlist
            title={item.title}
            chosen={item === chosen}
            // Otherwise another wishlist could be chosen while the row goes into this one.
            disabled={busy}
            onPress={() => {
              Keyboard.dismiss();
              setChosenId(item.id);
            }}
          />
        )}
        ListEmptyComponent={nothing}
      />
    </Sheet>
  );
}

type RowProps = { title: string; chosen: boolean; disabled: boolean; onPress: () => void };

/** One wishlist to choose. */
function RadioButtonWishlist({ title, chosen, disabled, onPress }: RowProps) {
  const { borderColor, buttonBackground, secondaryText } = useThemeColors();
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={title}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, chosen && { borderColor }]}
    >
      <PrimaryText style={styles.title}>{title}</PrimaryText>
      <RadioMark chosen={chosen} color={chosen ? buttonBackground : secondaryText} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  header: { gap: 8 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: 'transparent',
  },
  title: { flexShrink: 1 },
});
