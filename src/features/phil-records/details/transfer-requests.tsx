import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import type { Area } from '@/shared-views/areas/records';
import { RecordCard } from '@/shared-views/cards/record-card';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PagedList } from '@/ui/paged-list';

import { inSimpleToast } from '../queries';
import { DataRender } from '../record-card';
import type { WishlistTransferRequest } from '../records';
import { WishlistBottomSheet } from '../records-sheet';
import {
  answerRequest,
  refuseItem,
  useOfferedItems,
  type useTransferRequests,
} from '../wishlists/queries';

type Props = { list: ReturnType<typeof useTransferRequests>; area: Area };

/** Wishlists offered by colleagues. The user accepts or rejects them, or rejects single records. */
export function TransferRequest({ list, area }: Props) {
  const { remove, renew } = list;
  const viewed = useModalState<WishlistTransferRequest>();
  const items = useOfferedItems(viewed.applied);

  const takeOut = (message: string, { request }: { request: WishlistTransferRequest }) => {
    showSuccess(message, 'Success', inSimpleToast);
    remove(request.id);
  };
  const answer = useAction(answerRequest, {
    keyOf: ({ request }) => request.id,
    onSuccess: takeOut,
    onSuccessAfterUnmount: takeOut,
    // The response may have been lost: an answered request can't be answered again.
    onFailure: renew,
    meta: inSimpleToast,
  });
  const refuse = useAction(refuseItem, {
    keyOf: ({ record }) => record.id,
    onSuccess: (message, { record }) => {
      showSuccess(message, 'Success', inSimpleToast);
      items.remove(record.id);
    },
    onSuccessAfterUnmount: (message) => showSuccess(message, 'Success', inSimpleToast),
    onFailure: items.renew,
    meta: inSimpleToast,
  });

  return (
    <>
      <PagedList
        list={list}
        rowHeight={150}
        keyOf={({ id }) => String(id)}
        renderItem={({ item }) => (
          <RecordCard
            rows={[
              { label: 'List name', value: item.title, title: true },
              { label: 'Requested By', value: item.transferedBy },
            ]}
            actions={[
              { title: 'View', onPress: () => viewed.show(item) },
              {
                title: 'Accept',
                filled: true,
                disabled: answer.isBusy(item.id),
                onPress: () => answer.run({ answer: 'accept', request: item, area }),
              },
              {
                title: 'Reject',
                critical: true,
                disabled: answer.isBusy(item.id),
                onPress: () => answer.run({ answer: 'reject', request: item, area }),
              },
            ]}
          />
        )}
      />
      <WishlistBottomSheet
        open={viewed.open}
        onClose={viewed.close}
        title={`WL. Name : ${viewed.subject?.title}`}
        list={items}
        renderItem={({ item }) => (
          <DataRender
            record={item}
            list="wishlist"
            actions={[
              {
                title: 'Reject',
                critical: true,
                busy: refuse.isBusy(item.id),
                onPress: () => refuse.run({ request: viewed.subject!, record: item, area }),
              },
            ]}
          />
        )}
      />
    </>
  );
}
