import { messageOf } from '@/api/answers';
import { postAPI } from '@/api/client';
import { showSuccess } from '@/api/show-success';
import { URLS } from '@/api/urls';
import { useQuestion } from '@/ui/layers/use-question';

type Options<Row> = {
  memberOf: (row: Row) => { serial: string | number; name?: string | null };
  /** Update the list here: mark the row, or remove it. */
  onMarked: (row: Row) => void;
  /** Refetches the list: after a failure its rows may be stale. */
  renew: () => void;
};

/**
 * Files a member as deceased after a question: give `mark` to a card's button, and draw `question`
 * in the screen.
 */
export function useMarkDeceased<Row>({ memberOf, onMarked, renew }: Options<Row>) {
  const { ask, question } = useQuestion({
    wording: (row: Row) => ({
      title: `Are You sure you want to mark ${memberOf(row).name ?? ''} as dead ?`,
      confirmTitle: 'Yes, mark deceased',
    }),
    write: async (row) => {
      const path = { memKey: memberOf(row).serial };
      return messageOf(await postAPI(URLS.getInActiveMember, { path, body: {} }));
    },
    onDone: (text, row) => {
      showSuccess(text, 'Successfully mark as Inactive');
      onMarked(row);
    },
    onFailure: renew,
  });
  return { mark: ask, question };
}
