import type { Area } from '@/shared-views/areas/records';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { ChoiceField } from '@/ui/forms/choice';
import { SearchField } from '@/ui/forms/search-field';

import { memberStatuses, recordStatuses, type OblateFilter } from './records';

type Props = {
  filter: OblateFilter;
  onChange: (changes: OblateFilter) => void;
  onSearch: () => void;
};

export function FilterFields({ filter, onChange, onSearch }: Props) {
  const { name = '', area = {}, picksPin, memberStatus, recordStatus } = filter;

  function changeArea({ pin, ...places }: Area) {
    // A field that was never set stays out of the filter: choosing a place adds no empty PIN code,
    // and typing a PIN code adds no empty places.
    const hasPin = pin || 'pin' in area || !places.state;
    const hasPlaces = places.state || 'state' in area || pin === undefined;
    onChange({
      area: { ...(hasPlaces && places), ...(hasPin && { pin }) },
      picksPin:
        Boolean(places.district) && (picksPin || (!pin && places.district !== area.district)),
    });
  }

  return (
    <>
      <SearchField
        label="Search by oblate name "
        placeholder="Search by name"
        value={name}
        onChangeText={(typed) => onChange({ name: typed })}
        onSearch={onSearch}
      />
      <AreaFields
        area={area}
        onChange={changeArea}
        pin={picksPin ? 'picked' : 'typed'}
        texts={{
          state: 'Select state',
          noState: 'Select',
          noDistrict: '(Select a district)',
          pin: picksPin ? 'Select PIN' : 'PIN code*',
          noPin: 'Select pincode',
        }}
      />
      <StatusField
        label="Filter By Member status"
        codes={memberStatuses}
        code={memberStatus}
        onChange={(code) => onChange({ memberStatus: code })}
      />
      <StatusField
        label="Filter By Record status"
        codes={recordStatuses}
        code={recordStatus}
        onChange={(code) => onChange({ recordStatus: code })}
      />
    </>
  );
}

type StatusProps = {
  label: string;
  /** The service's codes by their names. */
  codes: Record<string, string>;
  code: string | undefined;
  onChange: (code: string | undefined) => void;
};

function StatusField({ label, codes, code, onChange }: StatusProps) {
  const names = Object.keys(codes);
  return (
    <ChoiceField
      label={label}
      title={label}
      prompt="Select"
      asWritten
      rows={names}
      value={names.find((name) => codes[name] === code)}
      onChoose={(name) => onChange(codes[name])}
      onClear={() => onChange(undefined)}
    />
  );
}
