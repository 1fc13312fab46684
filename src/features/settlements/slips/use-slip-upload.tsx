import { useEffect, useState } from 'react';

import { findAfterRefusal } from '@/api/caution';
import { showDone } from '@/api/show-done';
import { dropUnsent } from '@/api/unsent';
import { useAction } from '@/api/use-action';
import { useNewest } from '@/common/use-newest';
import type { UploadFile } from '@/platform/upload-file';
import { CameraQuestion } from '@/shared-views/documents/camera-question';
import { DocumentField } from '@/shared-views/documents/document-field';
import { PrimaryButton } from '@/ui/buttons';
import { TextInput } from '@/ui/forms/text-input';
import { Dialog } from '@/ui/layers/dialog';
import { useOpened } from '@/ui/layers/use-opened';

import { findSlip, uploadSlip, type Slip, type Upload, type useTransactions } from './queries';
import type { SlipFilter, TraceDetails, UnsettledTransaction } from './records';

const SLIP = 'slip';

type List = Pick<ReturnType<typeof useTransactions>, 'rows' | 'patch' | 'renew'>;

/**
 * Lets the user upload the slip of a transaction. An upload in flight goes on when the dialog
 * closes.
 */
export function useSlipUpload(filter: SlipFilter, { rows, patch, renew }: List) {
  const { subject: transaction, open, show, close } = useOpened<UnsettledTransaction>();
  const tell = (message: string) => showDone(message, 'The slip has been uploaded');

  const finish = useNewest((uploaded: UnsettledTransaction, traceDetails: TraceDetails) => {
    patch(uploaded.id, { traceDetails });
    // A race: the dialog may be open for another transaction by now.
    if (uploaded.id === transaction?.id) close();
  });

  /** On a conflict a colleague was first: his slip is shown. */
  async function tryUpload(upload: Upload) {
    try {
      return await uploadSlip(upload);
    } catch (failure) {
      const other = await findAfterRefusal(failure, (signal) => findSlip(upload, signal));
      if (other) finish(upload.transaction, other);
      throw failure;
    }
  }

  const { run, isBusy, unsent } = useAction(tryUpload, {
    name: SLIP,
    keyOf: (upload) => upload.transaction.id,
    onSuccess: ({ message, details }, upload) => {
      finish(upload.transaction, details);
      tell(message);
    },
    onLeft: ({ message }) => tell(message),
    onFailure: renew,
  });
  // The list may show that a slip arrived after all, or a colleague's.
  useEffect(() => {
    for (const { id, traceDetails } of rows) if (traceDetails !== null) dropUnsent(SLIP, id);
  }, [rows]);

  const dialog = transaction && (
    <Dialog open={open} onClose={close} title="Upload document">
      <SlipForm
        start={unsent(transaction.id)?.[0].slip}
        busy={isBusy(transaction.id)}
        onSubmit={(slip) => run({ transaction, slip, filter })}
      />
    </Dialog>
  );
  return { open: show, isBusy, dialog };
}

type Props = { start?: Slip; busy: boolean; onSubmit: (slip: Slip) => void };

function SlipForm({ start, busy, onSubmit }: Props) {
  const [document, setDocument] = useState<UploadFile | null>(start?.document ?? null);
  const [comment, setComment] = useState(start?.comment);
  return (
    <>
      <CameraQuestion />
      <DocumentField
        title="to click here"
        value={document}
        onChange={setDocument}
        zoomable={false}
      />
      <TextInput
        label="Add Comment"
        placeholder="Enter comments(optional)"
        value={comment}
        onChangeText={setComment}
      />
      <PrimaryButton
        title="Submit"
        busy={busy}
        disabled={busy || !document}
        onPress={() => document && onSubmit({ document, comment })}
      />
    </>
  );
}
