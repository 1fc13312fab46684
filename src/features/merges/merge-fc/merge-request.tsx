import { useEffect, useRef, useState, type ReactNode } from 'react';
import type { ScrollView } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { showToast } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import type { FamilyCodeMember } from '@/session/records';
import { useIsMe } from '@/session/use-is-me';
import { CardActions } from '@/shared-views/cards/card-actions';
import { Section } from '@/shared-views/cards/record-card';
import { nameOf } from '@/shared-views/family/family-members';
import { mergeStatus } from '@/shared-views/members/merge-status';
import { PrimaryButton } from '@/ui/buttons';
import { AlertModal } from '@/ui/layers/alert-modal';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { SuccessSheet } from '@/ui/layers/success';

import { PersonSearch } from '../person-search';
import { findInPhilRecords, requestFamilyMerge } from '../queries';
import { isRequested, isSame, philName, type MergeFCRow } from '../records';
import { memberRows, type Mergeable } from './member-rows';

type Props = Mergeable & {
  open: boolean;
  onClose: () => void;
  /** The member's requests have changed, or the panel was closed. */
  onChanged: () => void;
};

const REQUESTED = 'Merge requested successfully';

/**
 * The panel that gathers further family codes for one member, and sends them. Going back keeps what
 * was gathered; the cross, or another member, clears it.
 */
export function MergeRequestSheet({ member, rows, open, onClose, onChanged }: Props) {
  const isMe = useIsMe();
  const [people, setPeople] = useState<FamilyCodeMember[]>([]);
  const [sentUnder, setSentUnder] = useState({ rows, people: [] as FamilyCodeMember[] });
  /** Requests that were sent, for the time until the refetched rows arrive. */
  const requested = sentUnder.rows === rows ? sentUnder.people : [];
  const [round, setRound] = useState(0);
  /** What lies over the panel. */
  const [layer, setLayer] = useState<'search' | 'question' | 'success'>();
  const closeLayer = () => setLayer(undefined);
  const requests = rows.filter(
    ({ isRejected, fw_updated_by }) => !isSame(isRejected, 1) || isMe(fw_updated_by),
  );

  const { run: send, busy } = useAction(requestFamilyMerge, {
    onSuccess: (message, { people: sent }) => {
      setPeople((current) => current.filter((person) => !sent.includes(person)));
      setSentUnder({ rows, people: [...requested, ...sent] });
      onChanged();
      if (!open) return showSuccess(message, REQUESTED);
      setLayer('success');
    },
    onSuccessAfterUnmount: (message) => showSuccess(message, REQUESTED),
    meta: { simple: true },
  });
  useKeepMounted(people.length > 0);

  function add(person: FamilyCodeMember) {
    const isGathered = [...people, ...requested].some((one) => isSame(one.mem_key, person.mem_key));
    if (isGathered || isRequested(person, requests))
      return showToast('Member Already in Merge List', 'error');
    setPeople([...people, person]);
    closeLayer();
  }

  function closeForGood() {
    closeLayer();
    setPeople([]);
    setRound(round + 1);
    onClose();
  }

  return (
    <>
      <Sheet
        open={open}
        onClose={onClose}
        onCross={closeForGood}
        onClosed={onChanged}
        title="Merger FCs"
        height="95%"
        drag={false}
      >
        <Body added={people.length}>
          <Section empty="--" rows={memberRows(member, 'request')} />
          {requests.map((row, index) => (
            <Requested key={index} row={row} place={index + 1} isMine={isMe(row.fw_updated_by)} />
          ))}
          {people.map((person, index) => (
            <Section
              key={person.mem_key}
              rows={[
                {
                  label: `Family Code -${requests.length + index + 1}`,
                  value: person.mem_family_code,
                },
                { label: 'Philanthropy Name', value: nameOf(person), title: true },
              ]}
              empty="--"
            >
              <CardActions
                actions={[
                  {
                    title: 'Delete',
                    icon: { name: 'delete-outline', type: 'MaterialIcons' },
                    critical: true,
                    disabled: busy,
                    onPress: () => setPeople(people.filter((one) => one !== person)),
                  },
                ]}
              />
            </Section>
          ))}
          <CardActions
            actions={[
              {
                title: 'Add another FC',
                icon: { name: 'add', type: 'MaterialIcons' },
                disabled: busy,
                onPress: () => setLayer('search'),
              },
            ]}
          />
          {people.length > 0 && (
            <PrimaryButton
              title="Merge codes"
              busy={busy}
              disabled={busy}
              onPress={() => setLayer('question')}
            />
          )}
        </Body>
      </Sheet>
      <PersonSearch
        key={round}
        open={open && layer === 'search'}
        onClose={closeLayer}
        title="Search FC to add"
        prompt="Enter family code"
        height="75%"
        find={findInPhilRecords}
        keeps={{ afterFailure: true }}
        failure={{ simple: true }}
        button={{ title: 'Continue', onPress: add }}
      />
      <AlertModal
        open={open && layer === 'question'}
        onClose={closeLayer}
        title="Are you sure you want to merge?"
        confirmTitle="Yes, merge"
        onConfirm={() => {
          closeLayer();
          send({ serial: member.mem_key, people });
        }}
      />
      <SuccessSheet
        open={open && layer === 'success'}
        onClose={closeLayer}
        onCross={closeForGood}
        title="Merged successfully!"
        subtitle="All Family Codes are merged successfully"
        button={{ title: 'Great', onPress: closeForGood }}
      />
    </>
  );
}

type RequestedProps = { row: MergeFCRow; place: number; isMine: boolean };

/** A family code that was asked for earlier. */
function Requested({ row, place, isMine }: RequestedProps) {
  const { decision = 'Unknown', isRejected } = mergeStatus(row.record_status);
  return (
    <Section
      empty="--"
      rows={[
        { label: `Family Code -${place}`, value: row.family_code },
        { label: 'Philanthropy Name', value: philName(row) },
        { label: 'Status', value: decision, critical: isRejected },
        {
          label: 'Reject Reason',
          value: row.rejectedReason,
          when: Boolean(isRejected && isMine),
        },
      ]}
    />
  );
}

const REST_MS = 1000;

/** Scrolls down to the buttons, which are below all that was requested and added. */
function Body({ added, children }: { added: number; children: ReactNode }) {
  const page = useRef<ScrollView>(null);
  useEffect(() => {
    const timer = setTimeout(() => page.current?.scrollToEnd(), REST_MS);
    return () => clearTimeout(timer);
  }, [added]);
  return <SheetScroll ref={page}>{children}</SheetScroll>;
}
