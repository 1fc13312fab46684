import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { showToast } from '@/common/toast';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import type { Area } from '@/shared-views/areas/records';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { SearchField } from '@/ui/forms/search-field';
import { FilterPanel } from '@/ui/layers/filter-panel';
import type { useFilter } from '@/ui/layers/use-filter';
import { PrimaryText } from '@/ui/text';

import { useOtherWorkers } from './queries';
import { noFilter, statusParams, workerName, type KXNFListFilter } from './records';

type Filter = ReturnType<typeof useFilter<KXNFListFilter>>;

const areaTexts = {
  state: 'Select state',
  noState: 'Select',
  district: 'Select district',
  noDistrict: 'Select district',
  stateFirst: 'Select a state first',
};

const HomeFields = ({ draft, edit }: Pick<Filter, 'draft' | 'edit'>) => (
  <AreaFields area={draft.home} onChange={(home) => edit({ home })} texts={areaTexts} />
);

type Props = {
  filter: Filter;
  title: string;
  /** For the filings of other workers, who are found by the area in which they work. */
  isOthers: boolean;
  /** The area whose workers are offered before another one is chosen. */
  start?: Area;
  grant: AreaScope;
};

/** Filters the user's own filings, or those of other workers. */
export function KXNFFilterPanel({ filter, title, isOthers, start = {}, grant }: Props) {
  const { draft, edit, clear, applied, apply, panel } = filter;
  const { filterBy, familyCode, workersOf = start } = draft;

  function search() {
    if (!isOthers) return apply();
    // Where the members live is set in `DisplayPanel`: its draft isn't applied here.
    if (workersOf.district) return apply({ ...draft, home: applied.query.home });
    const missing = workersOf.state ? 'district' : 'state and district';
    showToast(`Please select ${missing}`, 'error');
    return false;
  }

  return (
    <FilterPanel
      {...panel}
      title={title}
      onClear={() =>
        clear({ workersOf: draft.workersOf, home: isOthers ? draft.home : noFilter.home })
      }
      onSubmit={search}
      submitTitle="Search"
    >
      {isOthers ? (
        <WorkerFields draft={draft} edit={edit} area={workersOf} grant={grant} />
      ) : (
        <HomeFields draft={draft} edit={edit} />
      )}
      <SearchField
        placeholder="Search by familycode"
        keyboardType="number-pad"
        value={familyCode}
        clean={(text) => digits(text, FAMILY_CODE_LENGTH)}
        onChangeText={(text) => edit({ familyCode: text })}
        onSearch={search}
      />
      <ChoiceField
        label="Filter by status"
        title="Filter by status"
        prompt="All"
        rows={Object.keys(statusParams) as KXNFListFilter['filterBy'][]}
        text={(group) => statusParams[group]}
        asWritten
        value={statusParams[filterBy]}
        onChoose={(group) => edit({ filterBy: group })}
      />
    </FilterPanel>
  );
}

type WorkerProps = Pick<Filter, 'draft' | 'edit'> & { area: Area; grant: AreaScope };

function WorkerFields({ draft: { worker }, edit, area, grant }: WorkerProps) {
  const workers = useOtherWorkers(area);
  return (
    <>
      <PrimaryText>This state and district is used to fetch KXNF users list only :</PrimaryText>
      <AreaFields
        area={area}
        onChange={(workersOf) => edit({ workersOf, worker: undefined })}
        grant={grant}
        defaultDistrict="own"
        texts={areaTexts}
      />
      <ChoiceField
        label="Field workers"
        title="Select a Field worker"
        prompt="Select a Field worker"
        {...rowsFrom(workers)}
        text={workerName}
        asWritten
        search={{ placeholder: 'Search field worker name' }}
        value={worker && workerName(worker)}
        isChosen={({ userId }) => userId === worker?.userId}
        onChoose={(chosen) => edit({ worker: chosen })}
        onClear={() => edit({ worker: undefined })}
        disabled={!area.district}
        optional
      />
    </>
  );
}

type DisplayProps = { filter: Filter; title: string; open: boolean; onClose: () => void };

/** Filters others' filings by where the members live. The rest of the filter stays as applied. */
export const DisplayPanel = ({ filter, ...panel }: DisplayProps) => (
  <FilterPanel
    {...panel}
    onClear={() => filter.edit({ home: {} })}
    onSubmit={() => filter.apply({ ...filter.applied.query, home: filter.draft.home })}
    submitTitle="Search"
  >
    <PrimaryText>This state and district is used for filtering displayed data</PrimaryText>
    <HomeFields draft={filter.draft} edit={filter.edit} />
  </FilterPanel>
);
