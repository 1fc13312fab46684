import { useQuery } from '@tanstack/react-query';

import type { FamilyCodeMember } from '@/session/records';
import { fetchFamilyCodeMembers, nameOf } from '@/shared-views/family/family-members';
import type { StepProps } from '@/ui/forms/step-form';

import { PersonSearch } from '../person-search';
import { checkPerson, familyHistory } from '../queries';
import {
  COPIED,
  entryOf,
  isSame,
  isSameEntry,
  offeringDay,
  philName,
  type MergeFCEntry,
} from '../records';
import { DuplicatesStep } from './duplicates-step';
import { primaryOf, type MergeForm } from './records';
import { personRefusals, refusalOf } from './refusals';
import { uniquePush } from './request';
import { useAddition } from './use-addition';

const findNamed = async (familyCode: string, signal: AbortSignal) =>
  (await fetchFamilyCodeMembers(familyCode, signal)).filter(({ mem_name }) => mem_name);

const partOf = ({ fc, mc, lastIVDate }: MergeFCEntry, name: string) => ({
  key: `${fc} ${mc}`,
  rows: [
    { label: 'Family code', value: fc, copy: COPIED },
    { label: 'Member name', value: name, title: true },
    { label: 'Last iv date', value: offeringDay(lastIVDate) },
  ],
});

/** The family codes under which the member is known besides the primary one. */
export function AddFCNo({ form }: StepProps<MergeForm>) {
  const { subject, people } = form.state.data;
  const history = useQuery(familyHistory(subject));
  const { merges = [], own, ownName } = history.data ?? {};

  /** Resets the choice of the primary code, which is stale after any change. */
  const change = (changed: (people: FamilyCodeMember[]) => FamilyCodeMember[]) =>
    form.setFields((data) => ({ people: changed(data.people), primary: undefined }));

  const addition = useAddition<FamilyCodeMember>({
    name: subject.fullName,
    nameOf,
    sounds: 1,
    refusalOf: (person) =>
      history.data && refusalOf(personRefusals, person, form.state.data, history.data),
    check: checkPerson,
    keyOf: ({ mem_key }) => mem_key,
    onAdmitted: (person) =>
      change((known) =>
        uniquePush(known, person, (one, other) => isSameEntry(entryOf(one), entryOf(other))),
      ),
  });

  return (
    <DuplicatesStep
      prompt="Please add all the duplicate family codes for the dikshyarthi, if any!"
      primary={{
        label: 'Primary family code*',
        value: primaryOf(merges)?.family_code || subject.familyCode,
      }}
      history={history}
      partTitle="Duplicate Family code - "
      parts={
        own && [
          ...(own.fc ? [partOf(own, ownName!)] : []),
          ...people.map((person) => ({
            ...partOf(entryOf(person), nameOf(person)),
            onRemove: () =>
              change((known) =>
                known.filter((one) => one !== person && !isSame(one.mem_key, person.mem_key)),
              ),
          })),
        ]
      }
      addTitle="Add Family code"
      onAdd={addition.openSearch}
      earlierHead="Famliy code"
      earlierTitle="Familcy code information"
      earlier={merges.map((merge) => ({
        code: merge.family_code,
        status: merge.record_status,
        rows: [
          { label: 'Family code', value: merge.family_code, copy: COPIED },
          { label: 'Member code', value: merge.member_code },
          { label: 'Member Name', value: philName(merge) },
          { label: 'Req. by', value: merge.requestorName },
        ],
      }))}
    >
      <PersonSearch
        key={addition.search.turn}
        open={addition.search.open}
        onClose={addition.search.onClose}
        title="Search Family code to add"
        prompt="Enter Family code"
        height="90%"
        find={findNamed}
        keeps={{ whenEmptied: true }}
        button={{ title: 'Proceed', onPress: addition.add, busy: addition.busy }}
      />
      {addition.question}
    </DuplicatesStep>
  );
}
