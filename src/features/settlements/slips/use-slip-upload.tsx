import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { dropUnsent, keepUnsent } from '@/api/unsent';
import { useAction } from '@/api/use-action';
import { inert } from '@/platform/inert';
import { CameraPermissionPrompt } from '@/shared-views/documents/camera-permission-prompt';
import { DocumentField } from '@/shared-views/documents/document-field';
import { PrimaryButton } from '@/ui/buttons';
import { TextInput } from '@/ui/forms/text-input';
import { Dialog } from '@/ui/layers/dialog';
import { useModalState } from '@/ui/layers/use-modal-state';

import { uploadSlip, type Slip, type useTransactions } from './queries';
import type { SlipFilter, UnsettledTransaction } from './records';

const SLIP = 'slip';

type List = Pick<ReturnType<typeof useTransactions>, 'rows' | 'patch' | 'renew'>;

/**
 * Lets the user upload the slip of a transaction. An upload in flight goes on when the dialog
 * closes.
 */
export function useSlipUpload(filter: SlipFilter, { rows, patch, renew }: List) {
  const { subject: transaction, open, show, close } = useModalState<UnsettledTransaction>();
  const [slip, setSlip] = useState<Draft>({ document: null });
  const tell = (message: string) => showSuccess(message, 'The slip has been uploaded');

  const { run, isBusy, unsent } = useAction(uploadSlip, {
    name: SLIP,
    keyOf: (upload) => upload.transaction.id,
    onSuccess: ({ message, details }, { transaction: { id } }) => {
      patch(id, { traceDetails: details });
      // A race: the dialog may be open for another transaction by now.
      if (id === transaction?.id) close();
      tell(message);
    },
    onSuccessAfterUnmount: ({ message }) => tell(message),
    onFailure: renew,
  });
  // The list may show that the slip has arrived after all, or that a colleague has uploaded one.
  useEffect(() => {
    for (const { id, traceDetails } of rows) if (traceDetails !== null) dropUnsent(SLIP, id);
  }, [rows]);

  function begin(chosen: UnsettledTransaction) {
    setSlip(unsent(chosen.id)?.[0].slip ?? { document: null });
    show(chosen);
  }

  function leave({ id }: UnsettledTransaction) {
    const failed = isBusy(id) ? undefined : unsent(id);
    const { document, comment } = slip;
    // Keeps the latest draft: the form would otherwise open again with the picture sent before.
    if (failed && document) keepUnsent(SLIP, id, [{ ...failed[0], slip: { document, comment } }]);
    else if (failed) dropUnsent(SLIP, id);
    close();
  }

  const dialog = transaction && (
    <Dialog open={open} onClose={() => leave(transaction)} title="Upload document">
      <SlipForm
        slip={slip}
        onChange={(changes) => setSlip((now) => ({ ...now, ...changes }))}
        busy={isBusy(transaction.id)}
        onSubmit={(complete) => run({ transaction, slip: complete, filter })}
      />
    </Dialog>
  );
  return { open: begin, isBusy, dialog };
}

type Draft = Omit<Slip, 'document'> & { document: Slip['document'] | null };

type Props = {
  slip: Draft;
  onChange: (changes: Partial<Draft>) => void;
  busy: boolean;
  onSubmit: (slip: Slip) => void;
};

function SlipForm({ slip: { document, comment }, onChange, busy, onSubmit }: Props) {
  return (
    <>
      <CameraPermissionPrompt />
      <View {...inert(busy)} style={[styles.fields, busy && styles.locked]}>
        <DocumentField
          title="to click here"
          value={document}
          onChange={(taken) => onChange({ document: taken })}
          zoomable={false}
        />
        <TextInput
          label="Add Comment"
          placeholder="Enter comments(optional)"
          value={comment}
          onChangeText={(typed) => onChange({ comment: typed })}
        />
      </View>
      <PrimaryButton
        title="Submit"
        busy={busy}
        disabled={busy || !document}
        onPress={() => document && onSubmit({ document, comment })}
      />
    </>
  );
}

const styles = StyleSheet.create({ fields: { gap: 12 }, locked: { pointerEvents: 'none' } });
