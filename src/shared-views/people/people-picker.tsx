import { useRef, useState, type ComponentRef } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { showError } from '@/common/toast';
import { ButtonOpacity } from '@/ui/buttons';
import { SearchField } from '@/ui/forms/search-field';
import type { TextInput } from '@/ui/forms/text-input';
import { Sheet, SheetList } from '@/ui/layers/sheet';
import { Pressable } from '@/ui/pressable';
import { OpeningCover } from '@/ui/shield';
import { PrimaryText } from '@/ui/text';

import { NOT_PICKED, readAlike, readAs, sameName } from './lists';
import { usePeopleSearch, type PeopleSearch } from './use-people-search';

type Props<Person> = PeopleSearch<Person> & {
  label?: string;
  placeholder: string;
  /** Placeholder of the sheet's own box, which edits the same text. */
  searchPlaceholder: string;
  /** The sheet's title. Default: `searchPlaceholder`. */
  title?: string;
  /** What the sheet says when nobody is found. */
  emptyText?: string;
  autoFocus?: boolean;
  onChangeText: (text: string) => void;
  /** Returns the part of the typed text that counts. */
  clean?: (typed: string) => string;
  /** Returns false to leave the sheet open. */
  onPick: (person: Person) => boolean | void;
  /** The keyboard's search key in the field. */
  onSubmit?: () => void;
  onFocusChange?: (focused: boolean) => void;
  error?: string | null;
};

/** A field for a name, and a sheet of the people who match. Only a pick tells who is meant. */
export function PeoplePicker<Person>(props: Props<Person>) {
  const { people, label, placeholder, searchPlaceholder, text, onPick, onSubmit, error } = props;
  const { clean, autoFocus, onFocusChange, opensAtOnce } = props;
  const { title = searchPlaceholder, emptyText = 'No data found', onUnknown } = props;
  const [open, setOpen] = useState(false);
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  /** Nothing was typed since the last choice. */
  const chosen = useRef(false);
  const [takesTyping, setTakesTyping] = useState(true);

  const { found, shown, busy, failed, isShort, ...search } = usePeopleSearch(props, () => {
    // The response may come while the user is typing in another field.
    if (!open) setTakesTyping(field.current!.isFocused());
    setOpen(true);
  });
  const alike = readAlike(found ?? [], people);

  function type(typed: string) {
    chosen.current = false;
    props.onChangeText(typed);
    search.type(typed);
  }

  function leave() {
    // A search that is still on its way would open the sheet again.
    search.cancel();
    chosen.current = true;
    Keyboard.dismiss();
    setOpen(false);
  }

  function pick(person: Person) {
    if (onPick(person) !== false) leave();
  }

  const name = text.trim();
  const isListed = found?.some((one) => name && sameName(people.describe(one).name, name));
  const unknown = onUnknown && !busy && !isListed ? name : '';
  function takeUnknown() {
    if (!unknown) return;
    onUnknown?.(unknown);
    leave();
  }

  /** The keyboard's search key takes the typed text only if no row matches. */
  function confirm() {
    if (!shown.length || isShort) takeUnknown();
    else if (!chosen.current) setOpen(true);
  }

  const offer = unknown ? (
    <ButtonOpacity label={`Take “${unknown}”`} onPress={takeUnknown} />
  ) : null;

  const searching = failed ? (
    <ButtonOpacity label="Try again" onPress={() => search.type(text)} />
  ) : (
    <PrimaryText>Searching...</PrimaryText>
  );

  const input = { value: text, clean, onChangeText: type, busy };
  return (
    <>
      <SearchField
        {...input}
        ref={field}
        onFocus={() => onFocusChange?.(true)}
        onBlur={() => onFocusChange?.(false)}
        selectTextOnFocus
        returnKeyType={onUnknown ? 'done' : onSubmit && 'search'}
        onSearch={onSubmit ?? confirm}
        autoFocus={autoFocus}
        label={label}
        placeholder={placeholder}
        error={error}
      />
      <Sheet
        takesTyping={takesTyping}
        open={open}
        onClose={() => {
          setOpen(false);
          if (isListed) showError(props.title ?? NOT_PICKED);
        }}
        // In browsers a closing layer focuses this field again, but its name is already chosen.
        onClosed={() => chosen.current && field.current?.blur()}
        title={title}
        height="90%"
        header={
          <SearchField
            {...input}
            autoFocus={takesTyping}
            placeholder={searchPlaceholder}
            onSearch={confirm}
          />
        }
      >
        <SheetList
          data={shown}
          scrollToTopKey={text}
          keyExtractor={(person, index) => `${index} ${people.describe(person).name}`}
          renderItem={({ item }) => {
            const row = people.describe(item);
            const code = alike.has(readAs(row)) ? row.code : undefined;
            return <PersonRow {...row} code={code} onPress={() => pick(item)} />;
          }}
          ListFooterComponent={shown.length ? <View style={styles.empty}>{offer}</View> : null}
          ListEmptyComponent={
            <View style={styles.empty}>
              {found || isShort ? (
                <>
                  <PrimaryText>{emptyText}</PrimaryText>
                  {offer}
                </>
              ) : (
                // No empty text while the search is still in flight.
                opensAtOnce && searching
              )}
            </View>
          }
        />
        <OpeningCover />
      </Sheet>
    </>
  );
}

type RowProps = {
  name: string;
  type?: string;
  place: string;
  code?: string | null;
  onPress: () => void;
};

function PersonRow({ name, type, place, code, onPress }: RowProps) {
  const { borderColor, secondaryText } = useThemeColors();
  const title = type ? `${name}(${type})` : name;
  const line = [place, code && `Code: ${code}`].filter(Boolean).join(' ');
  return (
    <Pressable
      role="button"
      aria-label={[title, line].filter(Boolean).join(' ')}
      onPress={onPress}
      style={[styles.row, { borderColor }]}
    >
      <PrimaryText>{title}</PrimaryText>
      {line ? (
        <PrimaryText style={[styles.place, { color: secondaryText }]}>{line}</PrimaryText>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 56, justifyContent: 'center', paddingVertical: 10, borderBottomWidth: 1 },
  place: { fontSize: 14, fontStyle: 'italic' },
  empty: { alignItems: 'center', gap: 12, padding: 24 },
});
