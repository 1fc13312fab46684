import { digits, PIN_LENGTH } from '@/common/input';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { AreaLine } from '@/shared-views/areas/area-line';
import type { Area } from '@/shared-views/areas/records';
import { HorizontalChipGroup } from '@/ui/chips';
import { SearchField } from '@/ui/forms/search-field';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { FilterPanel } from '@/ui/layers/filter-panel';
import { computeBadgeCount, useFilter } from '@/ui/layers/use-filter';

import { useNames, type NamesQuery } from '../queries';
import { areaTexts } from '../records';
import { StartScreen } from '../start-screen';
import { Allnames } from './name-list';

const TITLE = 'Names to update';

/** Which records each tab shows: all, or only those with or without a worker. */
const tabs: Record<string, boolean | undefined> = {
  'All names': undefined,
  Assigned: true,
  'Not assigned': false,
};

const noTexts = { name: '', address: '', pincode: '' };

const countTexts = ({ name, address, pincode }: NamesQuery) =>
  computeBadgeCount({ name, address, pincode });

/** The phil records of a district, each to be matched with its member or given to a worker. */
export const NamesToUpdate = () => (
  <StartScreen title={TITLE} page="Names To Update">
    {(start, grant) => <Names start={start} grant={grant} />}
  </StartScreen>
);

function Names({ start, grant }: { start: Area; grant: AreaScope }) {
  const filter = useFilter<NamesQuery>({ ...start, ...noTexts }, countTexts);
  const { draft, edit, applied } = filter;
  const { state, district, assigned } = applied.query;
  const tab = Object.keys(tabs).find((name) => tabs[name] === assigned)!;
  const list = useNames(applied);

  const input = (field: keyof typeof noTexts) => ({
    value: draft[field],
    onChangeText: (text: string) => edit({ [field]: text }),
    onSearch: () => filter.apply(),
  });

  return (
    <>
      <HeaderComponent
        title={TITLE}
        icons={[{ ...filter.icon, path: AppImages.MasterSearch }]}
        chips={
          <HorizontalChipGroup
            tabs={Object.keys(tabs)}
            selected={tab}
            onSelect={(name) => filter.apply({ ...draft, ...noTexts, assigned: tabs[name] })}
          />
        }
      >
        <AreaLine area={{ state, district }} />
      </HeaderComponent>
      <Allnames list={list} area={{ state, district }} picks={!assigned} />
      <FilterPanel {...filter.panel} title={tab} onClear={() => edit(noTexts)} submitTitle="Search">
        <AreaFields
          area={draft}
          onChange={edit}
          grant={grant}
          defaultDistrict="named"
          hidesOnlyState
          texts={areaTexts}
        />
        <SearchField placeholder="Search by name" {...input('name')} />
        <SearchField placeholder="Search by Address" {...input('address')} />
        <SearchField
          placeholder="Search by PIN"
          keyboardType="number-pad"
          clean={(text) => digits(text, PIN_LENGTH)}
          {...input('pincode')}
        />
      </FilterPanel>
    </>
  );
}
