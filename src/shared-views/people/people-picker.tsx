import {
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ComponentRef,
} from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import type { FailureMeta } from '@/api/failures';
import { useLookup } from '@/api/use-lookup';
import { fuseFilter } from '@/common/search';
import { useThemeColors } from '@/common/theme';
import { ButtonOpacity } from '@/ui/buttons';
import { SearchField } from '@/ui/forms/search-field';
import type { TextInput } from '@/ui/forms/text-input';
import { Sheet, SheetList } from '@/ui/layers/sheet';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

import type { PeopleList } from './lists';

/** The service is searched by the first three letters. More letters only filter the response. */
const ASKS_AT = 3;

type Props<Person> = {
  people: PeopleList<Person>;
  label?: string;
  placeholder: string;
  /** Placeholder of the sheet's own box, which edits the same text. */
  searchPlaceholder: string;
  /** The sheet's title, where that isn't enough. */
  title?: string;
  /** The field is there to be typed into at once. */
  autoFocus?: boolean;
  text: string;
  onChangeText: (text: string) => void;
  /** What counts of the typed text. */
  clean?: (typed: string) => string;
  /** Returns false to leave the sheet open. */
  onPick: (person: Person) => boolean | void;
  /** The text is a name that was picked: don't search for it again after a remount. */
  picked?: boolean;
  /** Takes the text as it was typed: the service's list doesn't hold everybody. */
  onUnknown?: (text: string) => void;
  /** The keyboard's search key in the field. */
  onSubmit?: () => void;
  /** Tells whether the field has the focus. */
  onFocusChange?: (focused: boolean) => void;
  error?: string | null;
  /** The debounce time of the search. */
  pauseMs?: number;
  /** False turns off the local filter of the response. */
  narrow?: boolean;
  failure?: FailureMeta;
};

/** A name to type, and a sheet of the people it may mean. Only a pick tells who is meant. */
export function PeoplePicker<Person>(props: Props<Person>) {
  const { people, label, placeholder, searchPlaceholder, text, onPick, onSubmit, error } = props;
  const { clean, pauseMs = 300, narrow = true, failure, autoFocus, onFocusChange } = props;
  const { title = searchPlaceholder, picked, onUnknown } = props;
  const [found, setFound] = useState<Person[]>();
  const [open, setOpen] = useState(false);
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  const chosen = useRef(false);
  /**
   * A race: the user may be typing in another field when the response opens the sheet. It must not
   * take the focus then.
   */
  const left = useRef(false);
  const [takesTyping, setTakesTyping] = useState(true);
  // Deferred: the typed letter shows first, then the list re-renders.
  const query = useDeferredValue(text);
  const shown = narrow && query.trim() ? fuseFilter(found, query, people.keys) : (found ?? []);
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** The letters of the last search. */
  const asked = useRef('');

  async function find(letters: string, signal: AbortSignal) {
    try {
      return await people.find(letters, signal);
    } catch (failed) {
      if (asked.current === letters) asked.current = '';
      throw failed;
    }
  }

  const { run, drop, busy } = useLookup(find, (answer) => {
    setFound(answer);
    if (!open) setTakesTyping(!left.current);
    setOpen(true);
  });

  /**
   * Debounced. A name may also come whole: pasted, suggested by the keyboard, typed in one glide.
   */
  function ask(name: string) {
    const letters = name.slice(0, ASKS_AT);
    if (name.length > ASKS_AT && letters === asked.current) return;
    clearTimeout(pause.current);
    drop();
    const isEnough = letters.length === ASKS_AT;
    asked.current = isEnough ? letters : '';
    if (isEnough) pause.current = setTimeout(() => run(letters, failure), pauseMs);
  }

  // After a remount, search for a text whose search the unmount has cancelled.
  const askAgain = useEffectEvent(() => {
    if (!picked && text.length === ASKS_AT) ask(text);
  });
  useEffect(() => {
    askAgain();
    return () => clearTimeout(pause.current);
  }, []);

  function type(typed: string) {
    props.onChangeText(typed);
    // Drop stale results of other letters.
    const isOther = typed.slice(0, ASKS_AT) !== asked.current;
    if (isOther && (onUnknown || typed.length >= ASKS_AT)) setFound(undefined);
    ask(typed);
  }

  function leave() {
    chosen.current = true;
    Keyboard.dismiss();
    setOpen(false);
  }

  /**
   * A closing layer restores the focus in browsers, but this field is done: it holds its name now.
   */
  function leaveField() {
    if (chosen.current) field.current?.blur();
    chosen.current = false;
  }

  function pick(person: Person) {
    if (onPick(person) !== false) leave();
  }

  const name = text.trim();
  const isListed = onUnknown && found?.some((one) => sameName(people.describe(one).name, name));
  const unknown = onUnknown && !busy && !isListed ? name : '';
  function takeUnknown() {
    if (!unknown) return;
    clearTimeout(pause.current);
    onUnknown?.(unknown);
    leave();
  }

  /** The keyboard's search key takes the typed text only if no row matches. */
  function confirm() {
    if (!shown.length) takeUnknown();
  }

  /** Called on blur. A text too short for a search is taken as it is. */
  function takeShort() {
    if (unknown && !picked && name.length < ASKS_AT) onUnknown?.(unknown);
  }

  const offer = unknown ? (
    <ButtonOpacity label={`Take “${unknown}”`} onPress={takeUnknown} />
  ) : null;

  const input = { value: text, clean, onChangeText: type, busy };
  return (
    <>
      <SearchField
        {...input}
        ref={field}
        onFocus={() => {
          left.current = false;
          onFocusChange?.(true);
        }}
        onBlur={() => {
          left.current = true;
          takeShort();
          onFocusChange?.(false);
        }}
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
        onClose={() => setOpen(false)}
        onClosed={leaveField}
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
          keyExtractor={(person, index) => `${index} ${people.describe(person).name}`}
          renderItem={({ item }) => (
            <PersonRow {...people.describe(item)} onPress={() => pick(item)} />
          )}
          ListFooterComponent={shown.length ? <View style={styles.empty}>{offer}</View> : null}
          ListEmptyComponent={
            // No empty text while the search is still in flight.
            found || text.length < ASKS_AT ? (
              <View style={styles.empty}>
                <PrimaryText>No data found</PrimaryText>
                {offer}
              </View>
            ) : null
          }
        />
      </Sheet>
    </>
  );
}

const sameName = (one: string, other: string) => one.toUpperCase() === other.toUpperCase();

type RowProps = { name: string; type?: string; place: string; onPress: () => void };

function PersonRow({ name, type, place, onPress }: RowProps) {
  const { borderColor, secondaryText } = useThemeColors();
  const title = type ? `${name}(${type})` : name;
  return (
    <Pressable
      role="button"
      aria-label={[title, place].filter(Boolean).join(' ')}
      onPress={onPress}
      style={[styles.row, { borderColor }]}
    >
      <PrimaryText>{title}</PrimaryText>
      {place ? (
        <PrimaryText style={[styles.place, { color: secondaryText }]}>{place}</PrimaryText>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 56, justifyContent: 'center', paddingVertical: 10, borderBottomWidth: 1 },
  place: { fontSize: 14, fontStyle: 'italic' },
  empty: { alignItems: 'center', gap: 12, padding: 24 },
});
