import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useLookup } from '@/api/use-lookup';
import { FAMILY_CODE_LENGTH } from '@/common/input';
import { navigate } from '@/common/navigation';
import { isFilled } from '@/common/rules';
import { useThemeColors } from '@/common/theme';
import { SerialChip } from '@/shared-views/cards/card-rows';
import { RecordCard } from '@/shared-views/cards/record-card';
import { fetchFamily } from '@/shared-views/family/fetch-family';
import { findBySerial } from '@/shared-views/members/find-by-serial';
import type { FamilyUpdateStatus, MemberSearchResult } from '@/shared-views/members/records';
import { useFoundMemberRows } from '@/shared-views/members/use-found-member-rows';
import { useStatusText } from '@/shared-views/members/use-status-text';
import { PersonRadio } from '@/shared-views/person-radio';
import { PrimaryButton } from '@/ui/buttons';
import { SearchField } from '@/ui/forms/search-field';
import { SegmentedTextToggle } from '@/ui/forms/segmented-toggle';
import { HeaderComponent } from '@/ui/headers';
import { Use_Icons } from '@/ui/icons/menu-icons';
import { Dialog } from '@/ui/layers/dialog';
import { useOpened } from '@/ui/layers/use-opened';
import { PrimaryView } from '@/ui/screen';
import { StartUpData } from '@/ui/start-up-data';
import { PrimaryText } from '@/ui/text';

import { checkMember } from '../queries';
import { isOneOf, isSame, SERIAL_LENGTH } from '../records';
import { useTypedSearch } from '../use-typed-search';
import type { Found, MergeType } from './records';

const COPIED = 'Copied';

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

  const search = useTypedSearch(
    async (text, signal) => {
      if (mergeType !== 'FC') return { members: (await findBySerial(text, signal)) ?? [] };
      const family = await fetchFamily(text, signal);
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
    // He may have been cleared away meanwhile.
    if (search.found) navigate('mergeStepper', found);
  });

  /** Who was chosen before is no longer meant. */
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
    search.clear();
    setMergeType(chosen as MergeType);
  }

  const { family, members } = search.found?.result ?? {};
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
            <Family
              people={family}
              busy={busy}
              onPick={drop}
              onProceed={(info) => check({ mergeType: 'FC', info })}
            />
          </StartUpData>
        )}
        {members && (
          <Members
            members={members}
            busy={busy}
            onContinue={(info) => check({ mergeType: 'S.No.', info })}
          />
        )}
        {!search.found && <NothingYet wanted={wanted} />}
      </ScrollView>
    </PrimaryView>
  );
}

function NothingYet({ wanted }: { wanted: string }) {
  const { secondaryText } = useThemeColors();
  const { MergeDataBlankWall } = Use_Icons;
  return (
    <View style={styles.blank}>
      <MergeDataBlankWall />
      <PrimaryText style={[styles.centred, { color: secondaryText }]}>
        {`Search for a ${wanted} that you wish to merge data for`}
      </PrimaryText>
    </View>
  );
}

const Nothing = () => <PrimaryText style={styles.centred}>No details found</PrimaryText>;

/** Codes of the status catalogue that a reviewer has agreed to. */
const APPROVED = [5, 7, 9, 10];
const MERGED = 11;

type FamilyProps = {
  people: FamilyUpdateStatus[];
  busy: boolean;
  onPick: () => void;
  onProceed: (person: FamilyUpdateStatus) => void;
};

/** Those of a family whose records are approved. */
function Family({ people, busy, onPick, onProceed }: FamilyProps) {
  const statusText = useStatusText();
  const approved = APPROVED.map(statusText);
  const shown = people.filter(({ mk, rs }) => mk && rs && approved.includes(rs));
  const [chosen, setChosen] = useState<FamilyUpdateStatus>();
  const picked = shown.find((person) => person === chosen);
  if (!shown.length) return <Nothing />;
  return (
    <View style={styles.family}>
      <View role="radiogroup">
        {shown.map((person, index) => (
          <View key={index} style={styles.person}>
            <View style={styles.fill}>
              <PersonRadio
                name={person.philName ?? ''}
                chosen={person === picked}
                onPress={() => {
                  setChosen(person);
                  onPick();
                }}
              />
            </View>
            <SerialChip serial={person.mk!} says={COPIED} />
          </View>
        ))}
      </View>
      <PrimaryButton
        title="Proceed"
        disabled={!picked || busy}
        busy={busy}
        onPress={() => picked && onProceed(picked)}
      />
    </View>
  );
}

type MembersProps = {
  members: MemberSearchResult[];
  busy: boolean;
  onContinue: (member: MemberSearchResult) => void;
};

/** Of a record that was merged already, the primary one takes the place: the worker is told first. */
function Members({ members, busy, onContinue }: MembersProps) {
  const rowsOf = useFoundMemberRows(COPIED);
  const { subject: merged, open, show, close } = useOpened<MemberSearchResult>();

  function choose(member: MemberSearchResult) {
    const isMerged = isSame(member.recordStatus, MERGED) && member.primaryMemKey;
    if (isMerged) show(member);
    else onContinue(member);
  }

  if (!members.length) return <Nothing />;
  return (
    <>
      {members.map((member) => {
        const isApproved = isOneOf([...APPROVED, MERGED], member.recordStatus);
        return (
          <RecordCard
            key={member.memberKey}
            rows={rowsOf(member)}
            actions={[
              {
                title: isApproved ? 'Continue' : 'Search a kx approved sl no.',
                filled: true,
                disabled: !isApproved,
                busy,
                onPress: () => choose(member),
              },
            ]}
          />
        );
      })}
      <Dialog
        open={open}
        onClose={close}
        onClosed={() => merged && onContinue(merged)}
        title="For your information !!"
      >
        <PrimaryText>
          {`Your selected sl. number is already merged, so we are considering your primary sl. no. "${merged?.primaryMemKey}"`}
        </PrimaryText>
        <PrimaryButton marked title="Ok, Continue" onPress={close} />
      </Dialog>
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { flexGrow: 1, padding: 20 },
  blank: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24 },
  centred: { textAlign: 'center' },
  family: { gap: 24 },
  person: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56 },
});
