import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { useLookup } from '@/api/use-lookup';
import { FAMILY_CODE_LENGTH } from '@/common/input';
import { navigate } from '@/common/navigation';
import { isFilled } from '@/common/rules';
import { useThemeColors } from '@/common/theme';
import { fetchFamilyUpdateStatus } from '@/shared-views/family/fetch-family-update-status';
import { findBySerial } from '@/shared-views/members/find-by-serial';
import { BlankPage } from '@/ui/blank-page';
import { EmptyText } from '@/ui/empty-text';
import { SearchField } from '@/ui/forms/search-field';
import { SegmentedTextToggle } from '@/ui/forms/segmented-toggle';
import { HeaderComponent } from '@/ui/headers';
import { Use_Icons } from '@/ui/icons/menu-icons';
import { PrimaryView } from '@/ui/screen';
import { StartUpData } from '@/ui/start-up-data';

import { checkMember } from '../queries';
import { SERIAL_LENGTH } from '../records';
import { useSearchLookup } from '../use-search-lookup';
import type { Found, MergeType } from './records';
import { FamilyResults, MemberResults } from './search-results';

const kinds = {
  FC: {
    placeholder: 'Enter kx approved fc',
    longest: FAMILY_CODE_LENGTH,
    name: 'family code',
    wanted: 'KX approved family code',
  },
  'S.No.': {
    placeholder: 'Enter kx approved sl no.',
    longest: SERIAL_LENGTH,
    name: 'serial number',
    wanted: 'KX approved SL.No.',
  },
};

/** Finds the member whose other serial numbers and family codes are to be merged. */
export function FindMember() {
  const [mergeType, setMergeType] = useState<MergeType>('FC');
  const [error, setError] = useState('');
  const { placeholder, longest, name, wanted } = kinds[mergeType];
  const { secondaryText } = useThemeColors();
  const { MergeDataBlankWall } = Use_Icons;

  const search = useSearchLookup(
    async (text, signal) => {
      if (mergeType !== 'FC') return { members: (await findBySerial(text, signal)) ?? [] };
      const family = await fetchFamilyUpdateStatus(text, signal);
      if (!family) throw new Error();
      return { family };
    },
    { onFailed: () => setError('Something went wrong while searching.') },
  );
  const {
    run: check,
    drop,
    busy,
  } = useLookup(checkMember, (_consent, found: Found) => {
    // The user may have cleared the search while the check was in flight.
    if (search.found) navigate('mergeStepper', found);
  });

  /** Drops the check in flight for the member chosen before. */
  function beginAfresh() {
    drop();
    setError('');
  }

  function find() {
    beginAfresh();
    if (isFilled(search.text)) search.field.onSearch();
    else setError(`Please enter ${name}.`);
  }

  function switchTo(chosen: string) {
    beginAfresh();
    search.field.onClear();
    setMergeType(chosen as MergeType);
  }

  const { family, members } = search.found?.result ?? {};
  const start = (
    <BlankPage picture={<MergeDataBlankWall />} color={secondaryText}>
      {`Search for a ${wanted} that you wish to merge data for`}
    </BlankPage>
  );
  const empty = search.unchanged ? <EmptyText>No details found</EmptyText> : start;
  return (
    <PrimaryView>
      <HeaderComponent
        title="Merge data"
        aside={
          <SegmentedTextToggle labels={['FC', 'S.No.']} value={mergeType} onToggle={switchTo} />
        }
      >
        <SearchField
          placeholder={placeholder}
          keyboardType="number-pad"
          maxLength={longest}
          error={error}
          {...search.field}
          onSearch={find}
        />
      </HeaderComponent>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        {family && (
          <StartUpData needs={['statuses']}>
            <FamilyResults
              people={family}
              empty={empty}
              busy={busy}
              onPick={drop}
              onProceed={(info) => check({ mergeType: 'FC', info })}
            />
          </StartUpData>
        )}
        {members && (
          <MemberResults
            members={members}
            empty={empty}
            busy={busy}
            onContinue={(info) => check({ mergeType: 'S.No.', info })}
          />
        )}
        {!search.found && start}
      </ScrollView>
    </PrimaryView>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, padding: 20 },
});
