import { goBack } from '@/common/navigation';
import { CustomHeader } from '@/ui/headers';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';

import { useAccount } from './accounts';
import { useRequests } from './queries';
import { RequestRow } from './request-row';

/** Every withdrawal that the worker has asked for. */
export function PrevRequest() {
  const list = useRequests(useAccount(), 50);
  return (
    <PrimaryView>
      <CustomHeader title="Previous Requests" onBack={() => goBack()} />
      <PagedList
        list={list}
        rowHeight={70}
        keyOf={(_, index) => String(index)}
        renderItem={({ item, index }) => (
          <RequestRow request={item} date={item.appliedOn} last={index === list.rows.length - 1} />
        )}
      />
    </PrimaryView>
  );
}
