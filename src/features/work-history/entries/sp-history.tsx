import { memo } from 'react';

import { URLS } from '@/api/urls';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { joinNames } from '@/common/text';
import { AddressPlaces } from '@/shared-views/address/address-block';
import { useAddressAttribute } from '@/shared-views/address/countries';
import { RecordCard } from '@/shared-views/cards/record-card';
import { SearchField } from '@/ui/forms/search-field';

import { areaTexts, HistoryFilterPanel } from '../filter-panel';
import type { HistoryProps } from '../history-props';
import { EntryHistory } from './entry-history';
import type { SPEntry } from './records';

const urls = { counts: URLS.getSpHistoryCount, entries: URLS.getSpHistory };

/** The SP entries that the worker has made. */
export function SPHistory({ status, spFilter }: HistoryProps) {
  return (
    <>
      <EntryHistory<SPEntry>
        urls={urls}
        status={status}
        filter={spFilter.inForce}
        onCounter={spFilter.endCleared}
        typeOf={(counter) => counter.toLowerCase()}
        renderItem={({ item }) => <SPCard entry={item} />}
      />
      <HistoryFilterPanel {...spFilter.panel}>
        <SPFields {...spFilter} />
      </HistoryFilterPanel>
    </>
  );
}

function SPFields({ draft, edit, panel }: HistoryProps['spFilter']) {
  const { country, pincode, state, district } = draft;
  const { pinAttributeName = 'PIN code' } = useAddressAttribute(country);
  return (
    <>
      <AddressPlaces
        kind="Permanent"
        address={{ country, pin: pincode, state, district }}
        onChange={({ pin = pincode, ...places }) => edit({ pincode: pin, ...places })}
        anyPlace
        keepsPlaces={false}
        clearedFirst={[]}
        clearable
        texts={{
          ...areaTexts,
          country: 'Select Country',
          pin: `${pinAttributeName}*`,
          stateFirst: '(Select a state first)',
        }}
      />
      <SearchField
        label="Search Serial Number"
        placeholder="Enter Serial Number"
        keyboardType="number-pad"
        value={draft.slNo}
        onChangeText={(typed) => edit({ slNo: digits(typed) })}
        onSearch={panel.onSubmit}
      />
      <SearchField
        label="Full Name"
        placeholder="Enter full name"
        value={draft.fullName}
        onChangeText={(fullName) => edit({ fullName })}
        onSearch={panel.onSubmit}
      />
      <SearchField
        label="Family Code"
        placeholder="Enter family Code"
        keyboardType="number-pad"
        value={draft.familyCode}
        clean={(typed) => digits(typed, FAMILY_CODE_LENGTH)}
        onChangeText={(familyCode) => edit({ familyCode })}
        onSearch={panel.onSubmit}
      />
    </>
  );
}

const SPCard = memo(function SPCard({ entry }: { entry: SPEntry }) {
  return (
    <RecordCard
      empty="---"
      rows={[
        { label: 'SL. No', value: entry.sn, copy: 'Copied' },
        { label: 'Member Status', value: entry.sts },
        { label: 'Name', value: joinNames(entry.fn, entry.ln), title: true },
        { label: 'Guardian Name', value: joinNames(entry.gfn, entry.gln) },
        { label: 'Address', value: entry.prmadrs },
        { label: 'Contact', value: entry.mob },
        { label: 'Swastayani Place', value: entry.swasplc },
        { label: 'Age', value: entry.age },
        { label: 'Date of initation', value: entry.swasdt },
        { label: 'KXRNM', value: entry.kxrnm },
        { label: 'APRNM', value: entry.aprnm },
        { label: 'Mode', value: entry.mode },
      ]}
    />
  );
});
