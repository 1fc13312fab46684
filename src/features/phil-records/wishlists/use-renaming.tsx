import { useState } from 'react';

import { showDone } from '@/api/show-done';
import { SearchField } from '@/ui/forms/search-field';
import { useQuestion } from '@/ui/layers/use-question';

import { renameWishlist, told } from '../queries';
import type { PhilWishlist } from '../records';

/** Gives a wishlist another name: `rename` asks for it, `question` is drawn. */
export function useRenaming(onRenamed: () => void) {
  const [title, setTitle] = useState('');
  const { ask, question } = useQuestion({
    wording: (_wishlist: PhilWishlist) => ({
      title: "Edit the wishlist's name",
      confirmTitle: 'Done',
      mild: true,
    }),
    write: (wishlist) => renameWishlist(wishlist, title),
    onDone: (message) => {
      showDone(message, 'Renamed successfully', told);
      onRenamed();
    },
    children: (
      <SearchField
        autoFocus
        returnKeyType="done"
        placeholder="Edit the wishlist name"
        value={title}
        onChangeText={setTitle}
      />
    ),
    meta: told,
  });
  const rename = (wishlist: PhilWishlist) => {
    setTitle(wishlist.title);
    ask(wishlist);
  };
  return { rename, question };
}
