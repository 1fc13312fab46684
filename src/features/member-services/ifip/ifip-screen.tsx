import { StyleSheet, View } from 'react-native';

import { useSession } from '@/session/context';
import { AreaFields } from '@/shared-views/areas/area-fields';
import type { Area } from '@/shared-views/areas/records';
import { useStartArea } from '@/shared-views/areas/use-start-area';
import { familyNotice } from '@/shared-views/members/contact-notices';
import { useContactReveal } from '@/shared-views/members/use-contact-reveal';
import { HeaderComponent } from '@/ui/headers';
import { FilterPanel } from '@/ui/layers/filter-panel';
import { computeBadgeCount, useFilter } from '@/ui/layers/use-filter';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

import { FamilyCard } from './family-card';
import { PaginationWithPageSize } from './pagination';
import { fetchFamilies, fetchNumber } from './queries';
import { usePageCache } from './use-page-cache';

type Filter = { area?: Area };

const countOf = ({ area = {} }: Filter) => computeBadgeCount(area);

/** The families of a district, with the members of each who can be called. */
export function RAZI() {
  const { userInfo, loadGlobalStateAndDistrict } = useSession();
  const grant = loadGlobalStateAndDistrict('I.F.I.P', 0);
  const somewhere = useStartArea(grant, userInfo);
  const start = grant.states.length === 1 ? somewhere : undefined;
  const filter = useFilter<Filter>({}, countOf);
  const edited = filter.draft.area ?? start ?? {};
  const families = usePageCache(fetchFamilies);
  const { reveal, dialog } = useContactReveal({
    allowed: true,
    numberOf: fetchNumber,
    notice: familyNotice,
  });

  /** Applies the filter's draft and reloads the list. */
  function load(size?: number) {
    filter.apply({ area: edited });
    families.start(edited, size);
  }

  return (
    <PrimaryView>
      <HeaderComponent title="I.F.I.P" icons={[filter.icon]} />
      {families.hasRows && <PaginationWithPageSize pager={families.pager} onSize={load} />}
      <PagedList
        list={families.list}
        refreshable={false}
        rowHeight={150}
        scrollToTopKey={String(families.pager.page)}
        keyOf={({ familyCode }, index) => `${familyCode}-${index}`}
        renderItem={({ item }) => (
          <FamilyCard
            family={item}
            onContact={({ memkey }) => reveal?.({ memkey, area: families.query ?? {} })}
          />
        )}
        empty={
          <View style={styles.empty}>
            {families.list.answered && <PrimaryText>No data found</PrimaryText>}
            <PrimaryText style={styles.centred}>Please select State and District</PrimaryText>
          </View>
        }
      />
      <FilterPanel
        {...filter.panel}
        title="Filter on RAZI"
        onClear={() => filter.edit({ area: {} })}
        onSubmit={() => load()}
      >
        <AreaFields
          area={edited}
          onChange={(area) => filter.edit({ area })}
          grant={grant}
          defaultDistrict="own"
          texts={{
            noState: '(Select a State)',
            noDistrict: '(Select a district)',
            stateFirst: '(Select a district)',
          }}
        />
      </FilterPanel>
      {dialog}
    </PrimaryView>
  );
}

const styles = StyleSheet.create({
  empty: { alignItems: 'center', gap: 12, padding: 24 },
  centred: { textAlign: 'center' },
});
