import type { ListRenderItem } from '@shopify/flash-list';
import { useState } from 'react';

import { useApplied } from '@/api/use-applied';
import { useRefreshOnFocus } from '@/api/use-refresh-on-focus';
import { Figures } from '@/ui/figures';
import { PagedList } from '@/ui/paged-list';

import { useEntries, useEntryCounts } from './queries';
import type { EntryCount, EntryQuery } from './records';

type Props<Row> = {
  /** Addresses of the counts and of the entries. */
  urls: { counts: string; entries: string };
  /** The counter that is chosen at first. */
  status?: string;
  /** The filter in force. */
  filter?: EntryQuery['filter'];
  onCounter?: () => void;
  /** The service's name for the entries of a counter. */
  typeOf: (counter: string) => string;
  renderItem: ListRenderItem<Row>;
};

/** The worker's entries of one kind, with their counts. */
export function EntryHistory<Row extends { id?: number | string }>(props: Props<Row>) {
  const { urls, status, filter = null, onCounter, typeOf, renderItem } = props;
  const [counter, setCounter] = useState(status ?? 'Total');
  const { applied, apply } = useApplied<EntryQuery>({ type: status?.toUpperCase(), filter });
  const { type, filter: asked } = applied!.query;
  if (filter !== asked) apply({ type, filter });

  const list = useEntries<Row>(urls.entries, applied);
  const counts = useEntryCounts(urls.counts);
  useRefreshOnFocus(() => void counts.refetch());
  /** Retries failed counts along with the rows. */
  const alongWith = (ask: () => void) => () => {
    if (counts.isError) counts.refetch();
    ask();
  };

  function choose(chosen: string) {
    onCounter?.();
    setCounter(chosen);
    apply({ type: chosen === 'Total' ? undefined : typeOf(chosen), filter });
  }

  return (
    <PagedList
      list={{ ...list, refresh: alongWith(list.refresh), retry: alongWith(list.retry) }}
      rowHeight={380}
      keyOf={({ id }, index) => String(id ?? `at ${index}`)}
      header={
        <Figures
          columns={3}
          loading={counts.isFetching && !counts.data}
          figures={Object.entries(figuresOf(counts.data)).map(([label, value]) => ({
            label,
            value,
            chosen: label === counter,
            onPress: () => choose(label),
          }))}
        />
      }
      renderItem={renderItem}
    />
  );
}

function figuresOf(counts?: EntryCount) {
  if (!counts) return { Total: '--', Offline: '--', Online: '--' };
  const offline = Math.floor(Number(counts.offlineAdded ?? 0));
  const online = Math.floor(Number(counts.onlineAdded ?? 0));
  return { Total: offline + online, Offline: offline, Online: online };
}
