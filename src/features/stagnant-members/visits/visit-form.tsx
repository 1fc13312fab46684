import { useEffect, useEffectEvent, useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useResume } from '@/api/unsent';
import { useAction } from '@/api/use-action';
import { useForm, type Form } from '@/common/form';
import { phoneDigits } from '@/common/input';
import { showError, TOAST_MS } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { AddressBlock } from '@/shared-views/address/address-block';
import { pickAddress, toFormFields } from '@/shared-views/address/records';
import { FamilyCodeField } from '@/shared-views/family/family-code-field';
import { WorkersField } from '@/shared-views/people/workers-field';
import { OnePageForm } from '@/ui/forms/one-page-form';
import { TextInput } from '@/ui/forms/text-input';
import { useLeaveQuestion } from '@/ui/forms/use-leave-question';
import { Sheet } from '@/ui/layers/sheet';
import { PrimaryText } from '@/ui/text';

import type { VisitedMember } from '../records';
import { CategoriesField } from './categories-field';
import { useSendVisit, VISIT } from './queries';
import {
  addressFields,
  familyOf,
  formOf,
  isAddressChanged,
  linkFields,
  subjectOf,
  visitGroups,
  visitRules,
  withCategories,
  type VisitForm,
  type VisitHistoryRecord,
  type VisitStart,
} from './records';

/** An address that was changed on two phones isn't mixed: its halves wouldn't fit together. */
const together = [...visitGroups, Object.values(addressFields)];

type Props = {
  member: VisitedMember;
  start: VisitStart;
  /** The worker's earlier visit. It may arrive after he has begun to type. */
  own: VisitHistoryRecord | undefined;
  /** The history is being loaded again. */
  renewing: boolean;
  open: boolean;
  onClose: () => void;
  /** Runs after a successful write, once the sheet has closed. */
  onSent: () => void;
};

/** What a worker has learnt on a visit. The draft survives closing, also while it is being sent. */
export function VisitSheet(props: Props) {
  const { member, start, own, renewing, open, onClose, onSent } = props;
  const earlier = own ?? start.record;
  const form = useForm(formOf({ record: earlier }));
  const [sent, setSent] = useState(false);
  const about = subjectOf(member);
  const { run: send, isBusy } = useAction(useSendVisit(member, start, earlier), {
    name: VISIT,
    keyOf: () => member.SL_NO,
    onSuccess: ({ visit }) => {
      // The next edit may start before the history has loaded again.
      form.setInitialData(visit);
      if (!open) return onSent();
      setSent(true);
      onClose();
    },
    onSuccessAfterUnmount: ({ text }) =>
      showSuccess(text, 'The visit is recorded', { toastMs: TOAST_MS.long, about }),
    about: () => about,
  });
  const busy = isBusy(member.SL_NO);
  useKeepMounted(form.changed || sent, !sent);

  const followEarlier = useEffectEvent(() => {
    // A race: a history that was requested earlier would undo what was just sent.
    if (!sent) form.followRecord(formOf({ record: earlier }), together);
  });
  const choosePerson = useEffectEvent(() => {
    if (!start.record) form.setFields(familyOf(start));
  });
  useEffect(() => followEarlier(), [earlier]);
  // Only a new start sets the person: one whom the user has linked in the form since would
  // otherwise be overwritten unseen.
  useEffect(() => choosePerson(), [start]);
  useResume(VISIT, member.SL_NO, form.restore);
  const leaveQuestion = useLeaveQuestion(form.changed, busy);

  return (
    <>
      <Sheet
        open={open}
        onClose={onClose}
        onClosed={() => {
          setSent(false);
          if (sent) onSent();
        }}
        title={earlier ? 'Edit visit info' : 'Add visit info'}
        height="92%"
        drag={false}
      >
        <OnePageForm
          form={form}
          rules={visitRules}
          onSubmit={send}
          busy={busy}
          renewing={Boolean(earlier) && renewing}
          submitTitle={earlier ? 'Re-submit' : 'Submit'}
          refusal={(errors) => Object.values(errors).find(Boolean)}
        >
          <Fields form={form} member={member} hasFamily={Boolean(start.person || earlier)} />
        </OnePageForm>
      </Sheet>
      {leaveQuestion}
    </>
  );
}

type FieldProps = Pick<Props, 'member'> & {
  form: Form<VisitForm>;
  /** An earlier visit always shows its family, because that is sent again. */
  hasFamily: boolean;
};

function Fields({ form, member, hasFamily }: FieldProps) {
  const { setField, setFields } = form;
  const { data, errors } = form.state;
  const { workers } = data;
  return (
    <>
      <CategoriesField
        member={member}
        chosen={data.categories}
        onChange={(categories) => setFields(withCategories(data, categories))}
        error={errors.categories}
      />
      <TextInput
        label="Contact Info.*"
        placeholder="Enter contact number"
        keyboardType="phone-pad"
        value={data.contact}
        clean={phoneDigits}
        onChangeText={(text) => setField('contact', text)}
        error={errors.contact}
      />
      <TextInput
        label="Add comments*"
        placeholder="Enter notes"
        multiline
        value={data.comments}
        onChangeText={(text) => setField('comments', text)}
        error={errors.comments}
      />
      {hasFamily && (
        <FamilyCodeField
          label="Family code"
          code={data.familyCode}
          name={member.dikshyarthi_name}
          forVisit
          tellsAnswer
          linked={data.isVerified}
          onChange={(familyCode) => setFields({ familyCode, ...linkFields() })}
          onLink={(person, familyCode) => setFields({ familyCode, ...linkFields(person) })}
          error={errors.familyCode}
        />
      )}
      <WorkersField
        label="Accompanied by:"
        chosen={workers}
        onChange={(chosen) => setField('workers', chosen)}
        text={data.typedWorker}
        onChangeText={(text) => setField('typedWorker', text)}
        error={errors.typedWorker}
        placeholder={workers.length ? 'Add more worker' : 'Add worker'}
        searchPlaceholder="Search worker name"
        emptyText="No updatedData found"
        onDuplicate={() => showError('This worker has already accompained by')}
      />
      <PrimaryText role="heading" aria-level={3}>
        {' If dikshyarthi Current addess changed :'}
      </PrimaryText>
      <AddressBlock
        kind="Permanent"
        address={pickAddress<string>(data, addressFields)}
        errors={pickAddress(errors, addressFields)}
        onChange={(changes) => setFields(toFormFields(addressFields, changes))}
        locked={!isAddressChanged(data)}
        placesFirst
        anyPlace
        keepsPlaces={false}
        clearedFirst={[]}
        invalidCharacters="free"
        texts={{
          line: 'Current Address',
          landmark: 'Current Landmark',
          typeLandmark: 'Enter Landmark',
          pin: 'PIN code',
          typePin: 'Enter Permanent PIN code',
          state: 'State',
          noState: '(Select state)',
          district: 'District',
          noDistrict: '(Select District)',
          stateFirst: '(Select state first)',
        }}
      />
    </>
  );
}
