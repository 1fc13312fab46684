import { useState } from 'react';

import { useLookup } from '@/api/use-lookup';
import { digits } from '@/common/input';
import { showError } from '@/common/toast';
import { SearchField } from '@/ui/forms/search-field';
import type { HeaderIcon } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { FilterPanel } from '@/ui/layers/filter-panel';

import { fetchUpdatesOf } from './updates/queries';
import type { MemberUnderReview } from './updates/records';

type Options = {
  onFound: (records: MemberUnderReview[]) => void;
  onFailed: () => void;
};

/** Finds the updated record of one serial number, wherever the member lives. */
export function useSerialSearch({ onFound, onFailed }: Options) {
  const [open, setOpen] = useState(false);
  const [serial, setSerial] = useState('');
  const close = () => setOpen(false);

  const { run, drop, busy } = useLookup(
    (asked: string, signal) =>
      fetchUpdatesOf(asked, signal).catch((error) => {
        if (!signal.aborted) {
          close();
          onFailed();
        }
        throw error;
      }),
    (records) => {
      close();
      onFound(records);
    },
  );
  function search() {
    if (serial) run(serial);
    else showError('Please enter a search input');
    return false;
  }

  const icon: HeaderIcon = {
    label: 'Search by serial no.',
    path: AppImages.MasterSearch,
    onPress: () => setOpen(true),
  };
  const panel = (
    <FilterPanel
      open={open}
      onClose={() => {
        drop();
        close();
      }}
      title="Search by serial no."
      submitTitle="Search"
      busy={busy}
      onSubmit={search}
    >
      <SearchField
        autoFocus
        selectTextOnFocus
        label="Search by Sl. No"
        placeholder="Enter serial number"
        keyboardType="number-pad"
        value={serial}
        onChangeText={(text) => setSerial(digits(text))}
        onSearch={search}
      />
    </FilterPanel>
  );
  return { icon, panel, clear: () => setSerial('') };
}
