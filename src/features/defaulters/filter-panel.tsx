import { formatDateOnly } from '@/common/dates';
import { digits, FAMILY_CODE_LENGTH, letters } from '@/common/input';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { useFieldWorkers, workerName } from '@/shared-views/areas/places';
import type { Area } from '@/shared-views/areas/records';
import { ritwiks } from '@/shared-views/people/lists';
import { PeoplePicker } from '@/shared-views/people/people-picker';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { DateTimePicker } from '@/ui/forms/date-field';
import { TextInput } from '@/ui/forms/text-input';
import { FilterPanel } from '@/ui/layers/filter-panel';
import type { useFilter } from '@/ui/layers/use-filter';

import { wishlistViews, type DefaulterFilter } from './records';

type Filter = ReturnType<typeof useFilter<DefaulterFilter>>;

type Props = {
  filter: Filter;
  /** The area that is shown in the fields. */
  area: Area;
  grant: AreaScope;
  /** Only the area can be chosen. */
  areaOnly: boolean;
  /** Returns false to leave the panel open. */
  onSubmit: () => boolean | void;
};

/** Lets the user choose another district, and filter its defaulters. */
export function DefaulterFilterPanel({ filter, area, grant, areaOnly, onSubmit }: Props) {
  const { draft, edit, clear, applied, panel } = filter;
  const { from, to } = draft;
  // Dates from another tab still narrow the list: the user must be able to see and clear them.
  const isDated = Boolean(applied.query.from || applied.query.to);

  function chooseArea(chosen: Area) {
    const isElsewhere = chosen.state !== area.state || chosen.district !== area.district;
    edit({ area: chosen, ...(isElsewhere && { worker: undefined }) });
  }

  return (
    <FilterPanel
      {...panel}
      title="Defaulter list"
      onClear={() => clear({ area: { ...area, pin: undefined }, from, to })}
      onSubmit={onSubmit}
    >
      <AreaFields
        area={area}
        onChange={chooseArea}
        grant={grant}
        defaultDistrict="first"
        hidesOnlyState
        {...(grant.hasAllStates
          ? { pin: 'typed', texts: nationwide }
          : { pin: areaOnly ? undefined : 'picked', texts: local })}
      />
      {!areaOnly && <ListField {...filter} />}
      {!areaOnly && <WorkerField {...filter} area={area} />}
      {(!areaOnly || isDated) && <DateFields {...filter} />}
      {!areaOnly && <TextFields {...filter} onSubmit={onSubmit} />}
    </FilterPanel>
  );
}

const nationwide = {
  state: 'Select state',
  noState: 'Select',
  noDistrict: '(Select a district)',
  pin: 'PIN code*',
};

const local = {
  state: 'Select state',
  noState: 'Select',
  district: 'Select district',
  noDistrict: 'Select district',
  pin: 'Select PIN',
  noPin: 'Select pincode',
  searchPin: 'Search /select any pincode',
};

type FieldProps = Pick<Filter, 'draft' | 'edit'>;

const ListField = ({ draft: { listed }, edit }: FieldProps) => (
  <ChoiceField
    label="Select View"
    title="Select View"
    prompt="ALL"
    rows={Object.keys(wishlistViews) as DefaulterFilter['listed'][]}
    text={(view) => wishlistViews[view]}
    asWritten
    value={listed && wishlistViews[listed]}
    isChosen={(view) => view === listed}
    onChoose={(view) => edit({ listed: view })}
    onClear={() => edit({ listed: '' })}
    optional
  />
);

function WorkerField({ draft: { worker }, edit, area }: FieldProps & { area: Area }) {
  const workers = useFieldWorkers(area);
  return (
    <ChoiceField
      label="Select fieldworker"
      title="Select field worker"
      prompt={area.district ? 'Select field worker' : '(Select a district first)'}
      emptyText="No search results found"
      {...rowsFrom(workers)}
      text={workerName}
      subtitle={({ email_id }) => email_id ?? undefined}
      asWritten
      search={{ placeholder: 'Search /select any field worker' }}
      value={worker?.name}
      isChosen={({ id }) => id === worker?.id}
      onChoose={(chosen) => edit({ worker: { id: chosen.id, name: workerName(chosen) } })}
      onClear={() => edit({ worker: undefined })}
      disabled={!area.district}
      optional
    />
  );
}

function DateFields({ draft: { from, to }, edit }: FieldProps) {
  const today = formatDateOnly(new Date());
  return (
    <>
      <DateTimePicker
        label="Isvt-Date From"
        placeholder="Choose start date"
        maximumDate={today}
        value={from}
        onChange={(day) => edit({ from: day })}
      />
      <DateTimePicker
        label="Isvt-Date To"
        placeholder="Choose end date"
        maximumDate={today}
        value={to}
        onChange={(day) => edit({ to: day })}
      />
    </>
  );
}

function TextFields({ draft, edit, onSubmit }: FieldProps & Pick<Props, 'onSubmit'>) {
  const input = (
    field: 'name' | 'serial' | 'familyCode' | 'address',
    clean?: (text: string) => string,
  ) => ({
    value: draft[field],
    clean,
    onChangeText: (text: string) => edit({ [field]: text }),
    onSubmitEditing: () => void onSubmit(),
    returnKeyType: 'search' as const,
    autoCorrect: false,
  });
  return (
    <>
      <PeoplePicker
        people={ritwiks}
        placeholder="Search by ritwik name"
        searchPlaceholder="Search ritwik name"
        text={draft.ritwik.name}
        picked={draft.ritwik.code !== ''}
        clean={letters}
        onChangeText={(name) => edit({ ritwik: { name, code: '' } })}
        onPick={({ wfn, rc }) => edit({ ritwik: { name: wfn, code: rc } })}
      />
      <TextInput placeholder="Search by name" {...input('name')} />
      <TextInput
        placeholder="Search by serial number"
        keyboardType="number-pad"
        {...input('serial', (text) => digits(text))}
      />
      <TextInput
        placeholder="Search by familycode"
        keyboardType="number-pad"
        {...input('familyCode', (text) => digits(text, FAMILY_CODE_LENGTH))}
      />
      <TextInput placeholder="Search by address" multiline blurOnSubmit {...input('address')} />
    </>
  );
}
