import { useState, type ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { SerialChip } from '@/shared-views/cards/card-rows';
import { RecordCard } from '@/shared-views/cards/record-card';
import { APPROVED, MERGED } from '@/shared-views/members/record-status';
import type { FamilyUpdateStatus, MemberSearchResult } from '@/shared-views/members/records';
import { useFoundMemberRows } from '@/shared-views/members/use-found-member-rows';
import { useStatusText } from '@/shared-views/members/use-status-text';
import { PersonRadio } from '@/shared-views/people/person-radio';
import { PrimaryButton } from '@/ui/buttons';
import { Dialog } from '@/ui/layers/dialog';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PrimaryText } from '@/ui/text';

import { COPIED, isOneOf, isSame } from '../records';

type FamilyProps = {
  people: FamilyUpdateStatus[];
  /** Shown if nobody was found. */
  empty: ReactElement;
  busy: boolean;
  onPick: () => void;
  onProceed: (person: FamilyUpdateStatus) => void;
};

/** The members of a family whose records are approved. */
export function FamilyResults({ people, empty, busy, onPick, onProceed }: FamilyProps) {
  const statusText = useStatusText();
  const approved = APPROVED.map(statusText);
  const shown = people.filter(({ mk, rs }) => mk && rs && approved.includes(rs));
  const [chosen, setChosen] = useState<FamilyUpdateStatus>();
  const picked = shown.find((person) => person === chosen);
  if (!shown.length) return empty;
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
  empty: ReactElement;
  busy: boolean;
  onContinue: (member: MemberSearchResult) => void;
};

/** A merged record is replaced by its primary one, after a dialog has told the worker so. */
export function MemberResults({ members, empty, busy, onContinue }: MembersProps) {
  const rowsOf = useFoundMemberRows(COPIED);
  const { subject: merged, open, show, close } = useModalState<MemberSearchResult>();

  function choose(member: MemberSearchResult) {
    const isMerged = isSame(member.recordStatus, MERGED) && member.primaryMemKey;
    if (isMerged) show(member);
    else onContinue(member);
  }

  if (!members.length) return empty;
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
        <PrimaryButton icon="check" title="Ok, Continue" onPress={close} />
      </Dialog>
    </>
  );
}

const styles = StyleSheet.create({
  family: { gap: 24 },
  person: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56 },
  fill: { flex: 1 },
});
