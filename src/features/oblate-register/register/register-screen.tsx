import { useState } from 'react';

import { useRefreshOnFocus } from '@/api/use-refresh-on-focus';
import { PermissionsMapper } from '@/common/permission-names';
import { useSession } from '@/session/context';
import type { UserInfo } from '@/session/records';
import { awaitPdfData } from '@/shared-views/exports/share';
import { useMakeFile } from '@/shared-views/exports/use-make-file';
import { RefreshedOn } from '@/shared-views/refreshed-on';
import { Figures } from '@/ui/figures';
import { FloatingButton } from '@/ui/floating-button';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { FilterPanel } from '@/ui/layers/filter-panel';
import { PremiumLoader } from '@/ui/layers/full-screen-loader';
import { computeBadgeCount, useFilter } from '@/ui/layers/use-filter';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';
import { StartUpData } from '@/ui/start-up-data';

import { fetchAllOblates, useOblateCounts, useOblates } from '../queries';
import { FilterFields } from './filter-fields';
import { OblateCard } from './oblate-card';
import { activeShare, queryOf, type OblateCounts, type OblateFilter } from './records';
import { shareRegister } from './register-pdf';
import { useAddOblate } from './use-add-oblate';

const NO_FILTER: OblateFilter = {};

/** The members whom the signed-in ritwik has initiated. */
export function MyOblets() {
  const { userInfo } = useSession();
  const ritwikCode = userInfo?.family_code;
  const filter = useFilter(NO_FILTER, (applied) => computeBadgeCount(queryOf(applied)));
  const { query, turn } = filter.applied;
  const list = useOblates(userInfo && { query: { ...query, ritwikCode }, turn });
  const counts = useOblateCounts(userInfo);
  useRefreshOnFocus(counts.renew);
  const add = useAddOblate();
  const pdf = useRegisterPdf(userInfo, () => {
    if (filter.draft !== filter.applied.query) filter.apply();
  });
  const { area = {} } = filter.draft;
  const exports = area.state && area.district && list.rows.length > 0;
  const exportIcon = {
    label: 'Export as PDF',
    path: AppImages.PrintMonitor,
    onPress: () => pdf.run(filter.draft),
  };
  /** Retries failed counts along with the rows. */
  const alongWith = (ask: () => void) => () => {
    if (counts.failed) counts.renew();
    ask();
  };
  const fetching = list.loading || list.loadingMore || list.refreshing;

  return (
    <PrimaryView>
      <HeaderComponent
        title="Oblate Register"
        icons={[...(exports ? [exportIcon] : []), filter.icon]}
      >
        <RefreshedOn setting={PermissionsMapper.OBLATE_LAST_REFRESH} />
      </HeaderComponent>
      <StartUpData needs={['profile']}>
        <PagedList
          list={{ ...list, refresh: alongWith(list.refresh), retry: alongWith(list.retry) }}
          renderItem={({ item }) => <OblateCard item={item} />}
          keyOf={({ id, mk }, index) => String(id ?? mk ?? index)}
          header={<Counts {...counts} />}
          rowHeight={480}
          keepsPlace="renewed"
          floating={(farDown) =>
            add.offer && (
              <FloatingButton
                title="Add Oblate"
                icon={{ name: 'add', type: 'MaterialIcons' }}
                away={farDown || fetching}
                onPress={add.offer}
              />
            )
          }
        />
      </StartUpData>
      <FilterPanel {...filter.panel} title="Oblate Register" submitTitle="Search">
        <FilterFields
          filter={filter.draft}
          onChange={filter.edit}
          onSearch={() => filter.apply()}
        />
      </FilterPanel>
      {add.layers}
      <PremiumLoader
        open={pdf.busy}
        title="Fetching"
        progress={pdf.progress}
        onCancel={pdf.cancel}
      />
    </PrimaryView>
  );
}

/**
 * Makes a PDF of all oblates that match the filter's draft. Loading them is the first half of the
 * progress. `showThem` applies the draft to the list too, so that the screen and the PDF agree.
 */
function useRegisterPdf(user: UserInfo | null, showThem: () => void) {
  const [progress, setProgress] = useState<number>();
  const file = useMakeFile(
    async (filter: OblateFilter, signal) => {
      setProgress(undefined);
      const onProgress = (read: number) => setProgress(Math.round(read / 2));
      const query = { ...filter, ritwikCode: user?.family_code };
      const rows = await awaitPdfData(fetchAllOblates(query, { signal, onProgress }));
      // Only after loading: without a connection, the list would lose the rows on screen.
      showThem();
      return rows;
    },
    (rows) =>
      shareRegister(rows, user?.first_name ?? '', (printed) =>
        setProgress(Math.round(50 + printed / 2)),
      ),
  );
  return { ...file, progress };
}

type CountsProps = Pick<ReturnType<typeof useOblateCounts>, 'counts' | 'activity' | 'loading'>;

function Counts({ counts, activity, loading }: CountsProps) {
  const newest = (name: keyof OblateCounts) => activity?.[name] ?? counts?.[name] ?? '--';
  return (
    <Figures
      loading={loading}
      figures={[
        { label: 'Total Dikshya', value: newest('TotalRecords') },
        { label: 'Active', value: newest('TotalActiveRecords') },
        { label: 'Inactive', value: newest('TotalInactiveRecords') },
        { label: 'Active percentage', value: counts ? activeShare(counts) : '--' },
      ]}
    />
  );
}
