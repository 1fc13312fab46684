import type { ListRenderItem } from '@shopify/flash-list';
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';

import { getRows } from '@/api/client';
import { useApplied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { Figures } from '@/ui/figures';
import { PagedList } from '@/ui/paged-list';
import { useAfterWrites } from '@/ui/use-after-writes';

import type { EntryCount } from './records';

const PAGE_SIZE = 100;

type Query = { type?: string; filter: Record<string, string | null> | null };

type Props<Row> = {
  /** Addresses of the counts and of the entries. */
  urls: { counts: string; entries: string };
  /** The counter to begin with. */
  status?: string;
  /** The filter in force; a new one applies at once, the end of one with the next counter. */
  filter?: Query['filter'];
  /** What the service calls the entries of a pressed counter. */
  typeOf: (counter: string) => string;
  renderItem: ListRenderItem<Row>;
};

/** The worker's entries of one kind: how many, and one by one. */
export function EntryHistory<Row extends { id?: number | string }>(props: Props<Row>) {
  const { urls, status, filter = null, typeOf, renderItem } = props;
  const [counter, setCounter] = useState(status ?? 'Total');
  const { applied, apply } = useApplied<Query>({ type: status?.toUpperCase(), filter });
  const { type, filter: asked } = applied!.query;
  if (filter && filter !== asked) apply({ type, filter });

  const list = usePagedList({
    name: urls.entries,
    applied,
    load: (query, pageNo, signal) =>
      getRows<Row>(urls.entries, {
        query: { ...query.filter, type: query.type, pageNo, pageSize: PAGE_SIZE },
        signal,
      }),
    pageSize: PAGE_SIZE,
    keepRows: true,
    meta: { toastMs: 1500 },
  });

  const counts = useQuery({
    queryKey: [urls.counts],
    queryFn: async ({ signal }) => (await getRows<EntryCount>(urls.counts, { signal }))[0] ?? {},
  });
  useAfterWrites(() => {
    list.renew();
    counts.refetch();
  });
  /** Counts that didn't come are asked for along with the rows. */
  const alongWith = (ask: () => void) => () => {
    if (counts.isError) counts.refetch();
    ask();
  };

  function choose(chosen: string) {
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

/** Of all the worker's entries, whatever the filter. */
function figuresOf(counts?: EntryCount) {
  if (!counts) return { Total: '--', Offline: '--', Online: '--' };
  const offline = Math.floor(Number(counts.offlineAdded ?? 0));
  const online = Math.floor(Number(counts.onlineAdded ?? 0));
  return { Total: offline + online, Offline: offline, Online: online };
}
