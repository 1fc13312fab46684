import { useState } from 'react';

import { getRows } from '@/api/client';
import { cachedFetch, CacheNS } from '@/api/query-client';
import { URLS } from '@/api/urls';
import { letters } from '@/common/input';
import type { PeopleList } from '@/shared-views/people/lists';
import { PeoplePicker } from '@/shared-views/people/people-picker';
import { MIN_SEARCH_LENGTH } from '@/shared-views/people/use-people-search';

type Surname = { surname: string };

const surnames: PeopleList<Surname> = {
  find: (input) =>
    cachedFetch(CacheNS.SURNAMES, { input }, async () => {
      const found = await getRows<string>(URLS.surnameTypingURL, { query: { input } });
      return found.map((surname) => ({ surname }));
    }),
  keys: ['surname'],
  describe: ({ surname }) => ({ name: surname, place: '' }),
};

type Props = {
  label: string;
  /** Whose surname it is, for the sheet's title. */
  fieldKey: string;
  placeholder: string;
  /** The surname that counts; the field may show another one that is still being typed. */
  value: string | null | undefined;
  onSelect: (surname: string) => void;
  error?: string | null;
};

/**
 * A surname counts once it is picked, or confirmed if the service doesn't know it. One that is too
 * short for a search counts as it is typed.
 */
export function SurnameSearchField({ value, onSelect, fieldKey, ...field }: Props) {
  const [text, setText] = useState(value ?? '');
  const [last, setLast] = useState(value);
  if (value !== last) {
    setLast(value);
    // An edit clears the value but keeps the text. Any other change comes from the form.
    if (value || text === last) setText(value ?? '');
  }

  function type(typed: string) {
    setText(typed);
    const counts = typed === value || typed.trim().length < MIN_SEARCH_LENGTH;
    onSelect(counts ? typed : '');
  }

  function choose(surname: string) {
    setText(surname);
    onSelect(surname);
  }

  return (
    <PeoplePicker
      {...field}
      people={surnames}
      searchPlaceholder="Filter results..."
      title={`Select surname for ${fieldKey} :`}
      text={text}
      clean={(typed) => letters(typed).trimStart()}
      picked={Boolean(value)}
      onChangeText={type}
      onPick={({ surname }) => choose(surname)}
      onUnknown={choose}
      debounceMs={450}
      opensAtOnce
    />
  );
}
