import { useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { showToast } from '@/common/toast';
import { PrimaryButton } from '@/ui/buttons';
import { TextInput } from '@/ui/forms/text-input';
import { TransferAndAddModal } from '@/ui/layers/alert-modal';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';

import { KXNFdetails } from './filing-details';
import { disputeSerial } from './queries';
import { isDisputable, type KXNFRecord } from './records';

type Shown = { filing: KXNFRecord; /** Why its serial number is wrong. */ reason: string };

/** Shows a filing in full, and lets the user object to a serial number that isn't the member's. */
export function useDetailsSheet() {
  const [shown, setShown] = useState<Shown>();
  const [open, setOpen] = useState<'details' | 'dispute'>();
  const close = () => setOpen(undefined);

  const tell = (message: string) => showSuccess(message, 'Success', { simple: true });
  const { run: dispute, isBusy } = useAction(disputeSerial, {
    keyOf: ({ id }) => id,
    onSuccess: (message, { id }) => {
      tell(message);
      // A race: the user may have opened another filing while the write was in flight.
      if (shown?.filing.id !== id) return;
      setShown({ ...shown, reason: '' });
      close();
    },
    onSuccessAfterUnmount: tell,
    meta: { simple: true },
  });

  function show(filing: KXNFRecord) {
    setShown((last) => ({
      filing,
      reason: last?.filing.id === filing.id ? last.reason : '',
    }));
    setOpen('details');
  }

  if (!shown) return { show, layers: null };
  const { filing, reason } = shown;

  function confirm() {
    if (reason) return void dispute(filing, reason);
    showToast('Please specify a reason', 'info');
    close();
  }

  const layers = (
    <>
      <Sheet
        open={open !== undefined}
        onClose={close}
        title="Member details - KXNF"
        height="95%"
        footer={
          isDisputable(filing) && (
            <PrimaryButton title="Incorrect serial No." onPress={() => setOpen('dispute')} />
          )
        }
      >
        <SheetScroll>
          <KXNFdetails item={filing} />
        </SheetScroll>
      </Sheet>
      <TransferAndAddModal
        open={open === 'dispute'}
        onClose={close}
        title={`is the given serial number incorrect for ${filing.dikshyarthiName ?? ''}`}
        confirmTitle="Yeas, reject"
        busy={isBusy(filing.id)}
        onConfirm={confirm}
      >
        <TextInput
          placeholder="Reason"
          value={reason}
          onChangeText={(text) => setShown({ filing, reason: text })}
        />
      </TransferAndAddModal>
    </>
  );
  return { show, layers };
}
