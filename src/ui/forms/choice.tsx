import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { fuseFilter } from '@/common/search';
import { useThemeColors } from '@/common/theme';

import { Sheet, SheetList } from '../layers/sheet';
import { SkeletonLoader } from '../skeleton';
import { PrimaryText } from '../text';
import { SecondaryInput } from './field';
import { TextInput } from './text-input';

/** With more rows the sheet is higher and has a search box. */
const FEW_ROWS = 5;

type Rows<Row> = {
  /** The sheet's title, such as "Select a state". */
  title: string;
  /** Absent while they load. */
  rows: readonly Row[] | undefined;
  /** What a row shows; a text shows itself. */
  text?: (row: Row) => string;
  subtitle?: (row: Row) => string | undefined;
  /** Without it rows show in capitals, as the names of places do. */
  asWritten?: boolean;
  onChoose: (row: Row) => void;
  emptyText?: string;
};

type SheetProps<Row> = Rows<Row> & {
  open: boolean;
  onClose: () => void;
  /** For rows that come from the service as the user types; without it the given rows narrow. */
  search?: { text: string; onChange: (text: string) => void; placeholder: string };
};

/** A list to choose one row from. Choosing closes it. */
export function ChoiceSheet<Row>(props: SheetProps<Row>) {
  const { open, onClose, title, rows, text = String, subtitle, onChoose, search } = props;
  const { asWritten, emptyText = 'No data found' } = props;
  const [query, setQuery] = useState('');
  const entries = rows?.map((row) => ({ row, title: text(row), subtitle: subtitle?.(row) }));
  const found = query.trim() ? fuseFilter(entries, query, ['title', 'subtitle']) : entries;
  const many = search !== undefined || (rows?.length ?? 0) > FEW_ROWS;

  return (
    <Sheet
      open={open}
      onClose={onClose}
      onClosed={() => setQuery('')}
      title={title}
      height={many || !rows ? '75%' : '45%'}
      header={
        many && (
          <TextInput
            aria-label="Search"
            placeholder={search?.placeholder ?? 'Search'}
            value={search ? search.text : query}
            onChangeText={search ? search.onChange : setQuery}
            autoCorrect={false}
          />
        )
      }
    >
      {found ? (
        <SheetList
          data={found}
          keyExtractor={(entry, index) => `${index}-${entry.title}`}
          renderItem={({ item }) => (
            <Row
              title={item.title}
              asWritten={asWritten}
              subtitle={item.subtitle}
              onPress={() => {
                onChoose(item.row);
                onClose();
              }}
            />
          )}
          ListEmptyComponent={<PrimaryText style={styles.empty}>{emptyText}</PrimaryText>}
        />
      ) : (
        <View style={styles.loading}>
          <SkeletonLoader type="wishlist" />
        </View>
      )}
    </Sheet>
  );
}

type FieldProps<Row> = Rows<Row> & {
  label?: string;
  /** Shown while nothing is chosen, such as "(Select state)". */
  prompt: string;
  value: string | null | undefined;
  onClear?: () => void;
  error?: string | null;
  disabled?: boolean;
  /** May stay empty: even the only possible value can be cleared. */
  optional?: boolean;
  onOpen?: () => void;
};

type Query<Row> = {
  data: readonly Row[] | undefined;
  isError: boolean;
  error: unknown;
  refetch: () => unknown;
};

/** The rows of a field as a query brings them. If they didn't come, each opening asks again. */
export const rowsFrom = <Row,>({ data, isError, error, refetch }: Query<Row>) =>
  isError
    ? { rows: [], emptyText: failureText(error), onOpen: () => void refetch() }
    : { rows: data };

/**
 * A field with a sheet of rows to choose from. Filled, it offers to clear the value; a value that
 * is the only possible one stands fixed.
 */
export function ChoiceField<Row>(props: FieldProps<Row>) {
  const { label, prompt, value, onClear, error, disabled, optional, onOpen, ...choice } = props;
  const { rows, text = String } = choice;
  const [open, setOpen] = useState(false);
  const onlyOne = !optional && rows?.length === 1 && Boolean(value) && text(rows[0]) === value;
  return (
    <>
      <SecondaryInput
        label={label}
        value={value}
        prompt={prompt}
        error={error}
        fixed={disabled || onlyOne}
        onPress={() => {
          onOpen?.();
          setOpen(true);
        }}
        onClear={onClear}
      />
      <ChoiceSheet {...choice} open={open} onClose={() => setOpen(false)} />
    </>
  );
}

type RowProps = { title: string; subtitle?: string; asWritten?: boolean; onPress: () => void };

/** One entry of a picker. */
export function Row({ title, subtitle, asWritten, onPress }: RowProps) {
  const { secondaryText } = useThemeColors();
  return (
    <Pressable
      role="button"
      aria-label={title}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <PrimaryText style={styles.title}>{asWritten ? title : title.toUpperCase()}</PrimaryText>
      {subtitle ? (
        <PrimaryText style={[styles.centred, { color: secondaryText }]}>{subtitle}</PrimaryText>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  loading: { paddingHorizontal: 20 },
  row: { minHeight: 48, alignItems: 'center', justifyContent: 'center', paddingVertical: 10 },
  pressed: { opacity: 0.6 },
  title: { fontFamily: 'Manrope-SemiBold', fontSize: 18, textAlign: 'center' },
  centred: { textAlign: 'center' },
  empty: { textAlign: 'center', padding: 24 },
});
