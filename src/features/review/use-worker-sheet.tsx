import { dialCall } from '@/common/device';
import { formatPhoneNumber } from '@/common/numbers';
import { CardRows } from '@/shared-views/cards/card-rows';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';

type Text = string | null | undefined;

/** Who updated or reviewed a record, and how to reach him. */
export type Worker = {
  /** Field worker or district administrator. */
  kind: 'FW' | 'DA';
  name: Text;
  contact: Text;
  email: Text;
  pin: Text;
  address: Text;
  district: Text;
  state: Text;
};

/** Shows a worker's details: call `show` with the worker, and draw `sheet` in the screen. */
export function useWorkerSheet() {
  const { subject: worker, open, show, close } = useModalState<Worker>();
  const number = formatPhoneNumber(worker?.contact);
  const sheet = worker && (
    <Sheet open={open} onClose={close} title={`${worker.kind} Details`} height="55%">
      <SheetScroll>
        <CardRows
          rows={[
            { label: `${worker.kind} Name`, value: worker.name, title: true },
            {
              label: 'Contact Number',
              value: number,
              empty: '---',
              onPress: () => dialCall(number, 'impactMedium'),
            },
            { label: 'Email', value: worker.email, empty: '---' },
            { label: 'Pincode', value: worker.pin },
            { label: 'Address', value: worker.address },
            { label: 'District', value: worker.district },
            { label: 'State', value: worker.state },
          ]}
        />
      </SheetScroll>
    </Sheet>
  );
  return { show, sheet };
}
