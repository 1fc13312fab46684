import type { ReactNode } from 'react';

import type { PagedRows } from '@/api/use-paged-list';
import { goBack } from '@/common/navigation';
import { RecordCard, type CardRow } from '@/shared-views/cards/record-card';
import { CustomHeader, type HeaderIcon } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';

import { Period, type Days } from './period';
import { usePdfExport, type Paper } from './use-pdf-export';
import { useRowSearch } from './use-row-search';

type Props<Row extends object> = {
  title: string;
  subtitle?: string;
  icons?: HeaderIcon[];
  list: PagedRows<Row>;
  /** The days that the rows cover, where the user might expect other ones. */
  days?: Days | 'all';
  card: (row: Row) => CardRow[];
  nothing?: string;
  /** The fields in which the user can search. */
  searchIn?: readonly (keyof Row & string)[];
  /** The PDF of the rows, for users with the right to export them. */
  paper?: Paper<Row>;
  /** Layers of the screen. */
  children?: ReactNode;
};

/** What a figure of a report counts: one card for each row. */
export function FigureDetails<Row extends object>(props: Props<Row>) {
  const { title, subtitle, days, icons = [], list, card, nothing, children } = props;
  const search = useRowSearch(list.rows, props.searchIn);
  const { print, layers } = usePdfExport(list.rows, props.paper);
  return (
    <PrimaryView>
      <CustomHeader
        title={title}
        subtitle={subtitle}
        onBack={() => goBack()}
        icons={[
          ...icons,
          ...(print ? [{ label: 'Export', path: AppImages.PrintMonitor, onPress: print }] : []),
          ...(search.icon ? [search.icon] : []),
        ]}
      >
        <Period days={days} />
        {search.box}
      </CustomHeader>
      <PagedList
        list={list}
        shown={search.shown}
        refreshable={false}
        keyOf={(_, index) => String(index)}
        renderItem={({ item }) => <RecordCard rows={card(item)} empty="--" />}
        empty={nothing}
      />
      {layers}
      {children}
    </PrimaryView>
  );
}
