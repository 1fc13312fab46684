import { useSession } from '@/session/context';
import { AreaFields } from '@/shared-views/areas/area-fields';
import type { Area } from '@/shared-views/areas/records';
import { Trail } from '@/shared-views/areas/trail';
import { trailTo } from '@/shared-views/areas/trail-to';
import { ChoiceField } from '@/ui/forms/choice';
import { HeaderComponent } from '@/ui/headers';
import { FilterPanel } from '@/ui/layers/filter-panel';
import { useFilter } from '@/ui/layers/use-filter';
import { PrimaryView } from '@/ui/screen';

import { MandirCounts } from './mandir-counts';
import { MandirList } from './mandir-list';
import { financialYearOptions, type MandirFilter } from './records';

/** The badge counts only the year, because the trail already shows the area. */
const countOf = ({ year }: MandirFilter) => (year ? 1 : 0);

/** Mandirs that owe bills for money they were advanced: from the country's counts to each one. */
export function MandirBills() {
  const filter = useFilter<MandirFilter>({}, countOf);
  const { applied, apply, draft } = filter;
  const go = ({ state, district }: Area) => apply({ state, district, year: draft.year });
  return (
    <PrimaryView>
      <HeaderComponent title="Mandir Bills" icons={[filter.icon]}>
        <Trail steps={trailTo(applied.query, undefined, 'nothing')} onPress={go} />
      </HeaderComponent>
      {applied.query.district ? (
        <MandirList applied={applied} />
      ) : (
        <MandirCounts applied={applied} onDown={go} />
      )}
      <MandirFilterPanel filter={filter} />
    </PrimaryView>
  );
}

type PanelProps = { filter: ReturnType<typeof useFilter<MandirFilter>> };

function MandirFilterPanel({ filter: { draft, edit, panel } }: PanelProps) {
  const grant = useSession().loadStateAndDistrict('Mandir bills', 1, 'KX Unsettled');
  const years = financialYearOptions();
  return (
    <FilterPanel {...panel} onClear={undefined} title="Mandir Bills" submitTitle="Apply Filters">
      <AreaFields
        area={draft}
        onChange={({ state, district }) => edit({ state, district })}
        grant={grant}
        texts={{
          state: 'Select state',
          noState: 'Select',
          district: 'Select district',
          noDistrict: 'Select',
        }}
      />
      <ChoiceField
        label="Select Financial year"
        title="Select Financial year"
        prompt="Select"
        rows={years}
        text={({ title }) => title}
        value={years.find(({ value }) => value === draft.year)?.title}
        onChoose={({ value }) => edit({ year: value })}
        onClear={() => edit({ year: undefined })}
        optional
      />
    </FilterPanel>
  );
}
