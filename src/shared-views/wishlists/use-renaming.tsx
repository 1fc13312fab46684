import { useState } from 'react';

import type { FailureMeta } from '@/api/failures';
import { showSuccess } from '@/api/show-success';
import { SearchField } from '@/ui/forms/search-field';
import { useQuestion } from '@/ui/layers/use-question';

import type { Wishlist } from './wishlist';

type Options<Row> = {
  placeholder: string;
  /** Saves the name, and returns the service's message. */
  write: (wishlist: Row, title: string) => Promise<string>;
  /** What the user is told when the service sends no text. */
  done: string;
  /** Gets the name as it was typed. */
  onRenamed: (wishlist: Row, title: string) => void;
  /** Runs when the renaming failed, or its response was lost: the list may be stale. */
  onFailure: () => void;
  meta?: FailureMeta;
};

/** Renames a wishlist: `rename` asks for the new name; draw `question` in the screen. */
export function useRenaming<Row extends Wishlist>(options: Options<Row>) {
  const { placeholder, write, done, onRenamed, onFailure, meta } = options;
  const [title, setTitle] = useState('');
  const { ask, question } = useQuestion({
    wording: (_wishlist: Row) => ({
      title: "Edit the wishlist's name",
      confirmTitle: 'Done',
      mild: true,
    }),
    // Capture the title now: the user may go on typing while the write is in flight.
    write: async (wishlist) => ({ text: await write(wishlist, title), title }),
    onDone: (renamed, wishlist) => {
      showSuccess(renamed.text, done, meta);
      onRenamed(wishlist, renamed.title);
    },
    onFailure,
    children: (
      <SearchField
        autoFocus
        returnKeyType="done"
        placeholder={placeholder}
        value={title}
        onChangeText={setTitle}
      />
    ),
    meta,
  });
  function rename(wishlist: Row) {
    setTitle(wishlist.title);
    ask(wishlist);
  }
  return { rename, question };
}
