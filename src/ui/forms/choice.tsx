import { Fragment, useDeferredValue, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { digits } from '@/common/input';
import { fuseFilter } from '@/common/search';
import { useThemeColors } from '@/common/theme';

import { PrimaryButton } from '../buttons';
import { EmptyText } from '../empty-text';
import { Icon } from '../icons/icon';
import { Sheet, SheetList, SheetScroll } from '../layers/sheet';
import { Pressable } from '../pressable';
import { Retry } from '../retry';
import { SkeletonLoader } from '../skeleton';
import { PrimaryText } from '../text';
import { CheckBox } from './check-box';
import { SecondaryInput } from './field';
import { SearchField } from './search-field';

/** With more rows than this, the sheet always has a search box. */
const FEW_ROWS = 5;

type Search<Row> = {
  /** If it is given, the sheet has a search box even for a few rows. */
  placeholder?: string;
  /** For rows that are numbers: how many digits the box takes. They match anywhere in a row. */
  digits?: number;
  /** The only text to search, such as a name without the address that shows beside it. */
  only?: (row: Row) => string;
};

type Rows<Row> = {
  /** The sheet's title, such as "Select a state". */
  title: string;
  /** Absent while they load. */
  rows: readonly Row[] | undefined;
  /** The text that a row shows; not needed for rows that are texts themselves. */
  text?: (row: Row) => string;
  subtitle?: (row: Row) => string | undefined;
  /** Without it rows show in capitals, as the names of places do. */
  asWritten?: boolean;
  /** Marks what is chosen. */
  isChosen?: (row: Row) => boolean;
  /** Several rows can be chosen: the sheet stays open, and a second press deselects a row. */
  multiple?: boolean;
  /** Choosing leaves the sheet open, for a question about the choice. */
  stays?: boolean;
  onChoose: (row: Row) => void;
  search?: Search<Row>;
  emptyText?: string;
  /** Why the rows failed to load. */
  failure?: string;
  /** Loads rows that are missing: when a field opens, and at "Try again". */
  onOpen?: () => void;
};

/**
 * A hook, so that the React Compiler memoizes the entries: the search caches its index by their
 * identity.
 */
const useEntries = <Row,>(
  rows: readonly Row[] | undefined,
  text: (row: Row) => string,
  subtitle?: (row: Row) => string | undefined,
  only?: (row: Row) => string,
) =>
  rows?.map((row) => ({
    row,
    title: text(row),
    subtitle: subtitle?.(row),
    only: only?.(row),
  }));

type SheetProps<Row> = Rows<Row> & {
  open: boolean;
  onClose: () => void;
  onClosed?: () => void;
  /** Lies over the rows. */
  children?: ReactNode;
};

/** A list to choose from. Choosing closes it, unless it is `multiple` or `stays`. */
export function ChoiceSheet<Row>(props: SheetProps<Row>) {
  const { open, onClose, onClosed, title, rows, text = String, subtitle, onChoose } = props;
  const { asWritten, isChosen, multiple = false, stays = multiple, search = {} } = props;
  const { emptyText = 'No data found', failure, onOpen } = props;
  const [typed, setTyped] = useState('');
  // Deferred: the typed letter shows first, then the list re-renders.
  const query = useDeferredValue(typed).trim();
  const entries = useEntries(rows, text, subtitle, search.only);
  const hasSearch = !failure && rows && (search.placeholder || rows.length > FEW_ROWS);

  const resembling = () =>
    search.digits
      ? entries?.filter((entry) => entry.title.includes(query))
      : fuseFilter(entries, query, search.only ? ['only'] : ['title', 'subtitle']);
  const found = query ? resembling() : entries;

  const draw = (entry: NonNullable<typeof entries>[number]) => (
    <Row
      title={entry.title}
      subtitle={entry.subtitle}
      asWritten={asWritten}
      chosen={isChosen?.(entry.row) ?? false}
      multiple={multiple}
      onPress={() => {
        onChoose(entry.row);
        if (!stays) onClose();
      }}
    />
  );
  const nothing = failure ? (
    <Retry failure={failure} onPress={() => onOpen?.()} />
  ) : (
    <EmptyText>{emptyText}</EmptyText>
  );

  return (
    <Sheet
      open={open}
      onClose={onClose}
      onClosed={() => {
        setTyped('');
        onClosed?.();
      }}
      title={title}
      height={hasSearch ? '90%' : '75%'}
      header={
        hasSearch && (
          <SearchField
            placeholder={search.placeholder ?? 'Search'}
            keyboardType={search.digits ? 'number-pad' : 'default'}
            value={typed}
            clean={search.digits ? (letters) => digits(letters, search.digits) : undefined}
            onChangeText={setTyped}
          />
        )
      }
      footer={multiple && <PrimaryButton title="Done" onPress={onClose} />}
    >
      {hasSearch ? (
        <SheetList
          data={found}
          scrollToTopKey={query}
          keyExtractor={(entry, index) => `${index}-${entry.title}`}
          renderItem={({ item }) => draw(item)}
          ListEmptyComponent={nothing}
        />
      ) : (
        <SheetScroll contentContainerStyle={styles.few}>
          {entries?.map((entry, index) => (
            <Fragment key={index}>{draw(entry)}</Fragment>
          ))}
          {entries?.length === 0 && nothing}
          {!entries && <SkeletonLoader type="wishlist" cards={FEW_ROWS} />}
        </SheetScroll>
      )}
      {props.children}
    </Sheet>
  );
}

type FieldProps<Row> = Rows<Row> & {
  label?: string;
  /** Shown while nothing is chosen, such as "(Select state)". */
  prompt: string;
  /** The chosen value. If it isn't the text of its row, `isChosen` has to mark the row. */
  value: string | null | undefined;
  onClear?: () => void;
  /** A value must be cleared before another one can be chosen. */
  clearedFirst?: boolean;
  error?: string | null;
  /** Can't be opened yet: another field has to be filled first. */
  disabled?: boolean;
  /** Can't be changed here. */
  locked?: boolean;
  /** May stay empty: even the only possible value can be cleared. */
  optional?: boolean;
};

type Query<Row> = {
  data: readonly Row[] | undefined;
  isError: boolean;
  isFetching: boolean;
  error: unknown;
  dataUpdatedAt: number;
  refetch: () => unknown;
};

/**
 * The rows of a field from a query. Opening the field retries a failed query, starts one with
 * `enabled: false`, and refetches rows that are older than `lastsMs`.
 */
export function rowsFrom<Row>(query: Query<Row>, lastsMs = Infinity) {
  const { data, isError, isFetching, error, dataUpdatedAt, refetch } = query;
  function onOpen() {
    if (!isFetching && (!data || Date.now() - dataUpdatedAt > lastsMs)) refetch();
  }
  return isError && !data
    ? { rows: [], failure: failureText(error), onOpen }
    : { rows: data, onOpen };
}

/** A field with a sheet of rows to choose from. The only possible value can't be changed. */
export function ChoiceField<Row>(props: FieldProps<Row>) {
  const { label, prompt, value, error, disabled, locked, optional, ...rest } = props;
  const { onClear, clearedFirst, ...choice } = rest;
  const { rows, text = String, onOpen } = choice;
  const isChosen = choice.isChosen ?? ((row: Row) => text(row) === value);
  const [open, setOpen] = useState(false);
  const onlyOne = !optional && rows?.length === 1 && Boolean(value) && isChosen(rows[0]);

  function openSheet() {
    onOpen?.();
    setOpen(true);
  }

  return (
    <>
      <SecondaryInput
        label={label}
        value={value}
        prompt={prompt}
        error={error}
        fixed={locked || disabled || onlyOne}
        locked={locked}
        icon={open ? 'keyboard-arrow-up' : undefined}
        onPress={clearedFirst && value ? undefined : openSheet}
        onClear={onClear}
      />
      <ChoiceSheet {...choice} isChosen={isChosen} open={open} onClose={() => setOpen(false)} />
    </>
  );
}

type RowProps = {
  title: string;
  subtitle?: string;
  asWritten?: boolean;
  chosen?: boolean;
  /** One of several that can be chosen together. */
  multiple?: boolean;
  onPress: () => void;
};

/** One entry of a picker. */
export function Row(props: RowProps) {
  const { title, subtitle, asWritten, chosen = false, multiple, onPress } = props;
  const { buttonBackground, primaryText, secondaryText } = useThemeColors();
  const caption = asWritten ? title : title.toUpperCase();
  if (multiple) return <CheckBox label={caption} checked={chosen} onChange={onPress} />;
  const color = chosen ? buttonBackground : primaryText;
  return (
    <Pressable
      role="button"
      aria-label={subtitle ? `${title}, ${subtitle}` : title}
      // Phones announce a selected button. Browsers don't, and get `aria-current` instead.
      accessibilityState={{ selected: chosen }}
      aria-current={chosen || undefined}
      onPress={onPress}
      style={styles.row}
    >
      <View style={styles.texts}>
        <PrimaryText style={[styles.title, { color }]}>{caption}</PrimaryText>
        {subtitle ? (
          <PrimaryText style={[styles.centred, { color: secondaryText }]}>{subtitle}</PrimaryText>
        ) : null}
      </View>
      {chosen && (
        <View style={styles.mark}>
          <Icon name="check" type="MaterialIcons" size={24} color={color} />
        </View>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  few: { gap: 0, paddingTop: 0 },
  // As much room on the left as the mark takes on the right.
  row: { minHeight: 48, justifyContent: 'center', paddingVertical: 10, paddingHorizontal: 32 },
  texts: { alignItems: 'center' },
  title: { fontFamily: 'Manrope-SemiBold', fontSize: 18, textAlign: 'center' },
  centred: { textAlign: 'center' },
  mark: { position: 'absolute', right: 0 },
});
