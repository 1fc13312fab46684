import { useState } from 'react';

import { messageOf, type Answer } from '@/api/answers';
import { postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { useAction } from '@/api/use-action';
import { toastRef } from '@/common/toast';
import { AlertModal } from '@/ui/layers/alert-modal';

type Options<Row> = {
  memberOf: (row: Row) => { serial: string | number; name?: string | null };
  /** The member is filed as deceased: the row is marked, or leaves its list. */
  onMarked: (row: Row) => void;
};

/**
 * Files a member as deceased after a question: give `mark` to a card's button, and draw `dialog` in
 * the screen.
 */
export function useMarkDeceased<Row>({ memberOf, onMarked }: Options<Row>) {
  const [row, setRow] = useState<Row>();
  const [open, setOpen] = useState(false);
  const { run, busy } = useAction(
    async (marked: Row) => {
      const path = { memKey: memberOf(marked).serial };
      const answer = await postAPI<Answer<unknown>>(URLS.getInActiveMember, { path, body: {} });
      return messageOf(answer) || 'Successfully mark as Inactive';
    },
    {
      onSuccess: (text, marked) => {
        toastRef.current?.show({ text, duration: 2000 });
        if (marked === row) setOpen(false);
        onMarked(marked);
      },
    },
  );

  const dialog = (
    <AlertModal
      open={open}
      onClose={() => setOpen(false)}
      title={`Are You sure you want to mark ${(row && memberOf(row).name) ?? ''} as dead ?`}
      confirmTitle="Yes, mark deceased"
      busy={busy}
      onConfirm={() => row && run(row)}
    />
  );
  function mark(chosen: Row) {
    setRow(chosen);
    setOpen(true);
  }
  return { mark, dialog };
}
