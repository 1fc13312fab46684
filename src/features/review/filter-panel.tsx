import { failureText } from '@/api/failures';
import { digits, FAMILY_CODE_LENGTH, PIN_LENGTH } from '@/common/input';
import { PermissionsMapper } from '@/common/permission-names';
import { showError } from '@/common/toast';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import {
  useFieldWorkers,
  usePins,
  workerName,
  type FieldWorker,
} from '@/shared-views/areas/places';
import type { Area } from '@/shared-views/areas/records';
import { useWithOnlyDistrict } from '@/shared-views/areas/use-with-only-district';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { DateTimePicker } from '@/ui/forms/date-field';
import { SearchField } from '@/ui/forms/search-field';
import { FilterPanel } from '@/ui/layers/filter-panel';
import type { useFilter } from '@/ui/layers/use-filter';

import {
  memberStatuses,
  reviewStatuses,
  sourceOf,
  sourceTypes,
  type ReviewFilter,
  type ReviewTab,
} from './records';

type Filter = ReturnType<typeof useFilter<ReviewFilter>>;
type Props = {
  tab: ReviewTab;
  filter: Filter;
  grant: AreaScope;
  rightsIn: (area: Area) => string[];
};

/** Goes straight to an area, and filters what waits there. */
export function ReviewFilterPanel({ tab, filter, grant, rightsIn }: Props) {
  const { draft, edit, apply, panel } = filter;
  const area = useWithOnlyDistrict(draft, grant);
  const search = () => apply({ ...draft, ...area, found: undefined });
  const fields = { draft, edit, area, search };
  return (
    <FilterPanel {...panel} title={tab} onSubmit={search}>
      <AreaFields
        area={area}
        // The chosen worker would be stale: another area has other workers.
        onChange={(changed) => edit({ ...changed, updatedByFW: undefined })}
        grant={grant}
        defaultDistrict="only"
      />
      {tab === 'Update Data' && (
        <UpdateFields
          {...fields}
          ofAllReviewers={rightsIn(area).includes(PermissionsMapper.CAN_FW_UPDATE_REVIEW)}
        />
      )}
      {tab === 'FC Merge data' && (
        <>
          <NumberField {...fields} {...serialNumber} />
          <WorkerField {...fields} {...fieldWorker} />
        </>
      )}
      {tab === 'SL Merge Review' && area.district && (
        <>
          <PinField {...fields} />
          <ChoiceField
            label="Source Type"
            title="Select a source type"
            prompt=""
            rows={sourceTypes}
            value={sourceOf(draft)}
            onChoose={(sourceType) => edit({ sourceType })}
          />
          <NumberField {...fields} {...familyCode} name="familyCode" />
        </>
      )}
    </FilterPanel>
  );
}

type FieldProps = Pick<Filter, 'draft' | 'edit'> & { area: Area; search: () => void };

/** Only a user who may review the decisions of others again can filter by those decisions. */
function UpdateFields({ ofAllReviewers, ...fields }: FieldProps & { ofAllReviewers: boolean }) {
  const { draft, edit, area } = fields;
  const { status, reviewStatus, mismatchRecords = false, fromDate, toDate } = draft;
  return (
    <>
      {area.district && <PinField {...fields} />}
      <NumberField {...fields} {...serialNumber} />
      <NumberField {...fields} {...familyCode} name="fc" />
      <ChoiceField
        label="Status"
        title="Select member status"
        prompt="(Select member status)"
        rows={memberStatuses}
        text={({ label }) => label}
        asWritten
        value={status?.label}
        onChoose={(chosen) => edit({ status: chosen })}
        onClear={() => edit({ status: undefined })}
      />
      <WorkerField {...fields} {...fieldWorker} />
      {area.district && (
        <>
          <ChoiceField
            label="Show Mismatch Records"
            title="Show Mismatch Records"
            prompt=""
            rows={[true, false]}
            text={yesNo}
            asWritten
            value={yesNo(mismatchRecords)}
            onChoose={(chosen) => edit({ mismatchRecords: chosen })}
          />
          {ofAllReviewers && (
            <>
              <WorkerField {...fields} {...districtAdmin} />
              <ChoiceField
                label="Review status"
                title="Select review status"
                prompt="(Select review status)"
                rows={reviewStatuses}
                text={({ label }) => label}
                asWritten
                value={reviewStatus?.label}
                onChoose={(chosen) => edit({ reviewStatus: chosen })}
                onClear={() => edit({ reviewStatus: undefined })}
              />
            </>
          )}
          <DateTimePicker
            label="From Date"
            placeholder="Choose start date"
            value={fromDate}
            onChange={(day) => edit({ fromDate: day })}
          />
          <DateTimePicker
            label="End Date"
            placeholder="Choose start date"
            value={toDate}
            onChange={(day) => edit({ toDate: day })}
          />
        </>
      )}
    </>
  );
}

const yesNo = (value: boolean) => (value ? 'Yes' : 'No');

const serialNumber = {
  name: 'serialNumber',
  label: 'Search by Sl. No',
  placeholder: 'Enter serial number',
} as const;

const familyCode = {
  label: 'Family code',
  placeholder: 'Enter family code',
  most: FAMILY_CODE_LENGTH,
};

type NumberProps = FieldProps & {
  name: 'serialNumber' | 'fc' | 'familyCode';
  label: string;
  placeholder: string;
  most?: number;
};

const NumberField = ({ draft, edit, search, name, label, placeholder, most }: NumberProps) => (
  <SearchField
    label={label}
    placeholder={placeholder}
    keyboardType="number-pad"
    value={draft[name] ?? ''}
    clean={(text) => digits(text, most)}
    onChangeText={(text) => edit({ [name]: text })}
    onSearch={search}
  />
);

/** An unknown PIN code only shows a warning. It is searched for all the same. */
function PinField({ draft, edit, area, search }: FieldProps) {
  const pins = usePins(area);
  function type(pin: string) {
    if (pin === draft.pin) return;
    edit({ pin });
    if (pin.length === PIN_LENGTH && pins.data?.includes(pin) === false) {
      showError('Invalid pincode');
    }
  }
  return (
    <SearchField
      label="Pincode"
      placeholder="Search pincode"
      keyboardType="number-pad"
      value={draft.pin ?? ''}
      clean={(text) => digits(text, PIN_LENGTH)}
      onChangeText={type}
      onSearch={search}
      error={pins.isError ? failureText(pins.error) : null}
    />
  );
}

const fieldWorker = {
  name: 'updatedByFW',
  list: 'fieldWorkers',
  label: 'Search by field workers',
  prompt: '(Select a field worker)',
} as const;

const districtAdmin = {
  name: 'reviewedByDA',
  list: 'districtAdmins',
  label: 'Search by DA',
  prompt: 'Select',
} as const;

type WorkerProps = FieldProps & (typeof fieldWorker | typeof districtAdmin);

function WorkerField({ draft, edit, area, name, list, label, prompt }: WorkerProps) {
  const workers = useFieldWorkers(area, list);
  const chosen = draft[name];
  return (
    <ChoiceField<FieldWorker>
      label={label}
      title={label}
      prompt={area.district ? prompt : '(Select a district fisrt)'}
      emptyText="No search results found"
      {...rowsFrom(workers)}
      text={workerName}
      subtitle={({ email_id }) => email_id ?? undefined}
      asWritten
      search={{ placeholder: 'Search any field worker' }}
      value={chosen && workerName(chosen)}
      isChosen={({ id }) => id === chosen?.id}
      onChoose={(worker) => edit({ [name]: worker })}
      onClear={() => edit({ [name]: undefined })}
      disabled={!area.district}
      optional
    />
  );
}
