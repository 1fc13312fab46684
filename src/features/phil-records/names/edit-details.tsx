import { useState } from 'react';

import { useForm } from '@/common/form';
import { normalizePhone, phoneDigits, phoneRule } from '@/common/input';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { SecondaryInput } from '@/ui/forms/field';
import { OnePageForm } from '@/ui/forms/one-page-form';
import { TextInput } from '@/ui/forms/text-input';
import { LeaveQuestion } from '@/ui/forms/use-leave-question';
import { AppImages } from '@/ui/icons/images';
import { AlertModal } from '@/ui/layers/alert-modal';
import { Sheet } from '@/ui/layers/sheet';

import { corrected, type Changes, type PhilRecord } from '../records';

const rules = [phoneRule<Changes>('contact')];

type Props = {
  record: PhilRecord;
  open: boolean;
  onClose: () => void;
  busy: boolean;
  onSave: (changes: Changes) => void;
};

/** Corrects a record's contact and address, and removes a wrong serial number. */
export function EditDetails({ record, open, onClose, busy, onSave }: Props) {
  // The form only holds the user's edits. All else follows the record, which may be refetched
  // meanwhile.
  const form = useForm<Changes>({});
  const { serialNo, contact, addr } = corrected(record, form.state.data);
  const [asking, setAsking] = useState(false);
  const [leaving, setLeaving] = useState(false);
  useKeepMounted(open && form.changed);

  return (
    <>
      <Sheet
        open={open}
        onClose={form.changed ? () => setLeaving(true) : onClose}
        title="Edit details"
        height="90%"
        drag={false}
      >
        <OnePageForm
          form={form}
          rules={rules}
          submitTitle="Save changes"
          busy={busy}
          onSubmit={onSave}
        >
          <TextInput label="Name" readOnly value={record.mNm ?? ''} />
          <SecondaryInput
            label="Serial no."
            value={serialNo}
            prompt="--"
            fixed={!serialNo}
            onClear={() => setAsking(true)}
            clearIcon={AppImages.deletebin}
          />
          <TextInput
            label="Contact number"
            placeholder="Enter contact number"
            keyboardType="phone-pad"
            value={normalizePhone(contact)}
            error={form.state.errors.contact}
            clean={phoneDigits}
            onChangeText={(text) => form.setField('contact', text)}
          />
          <TextInput
            label="Address"
            placeholder="Enter address"
            multiline
            value={addr}
            onChangeText={(text) => form.setField('addr', text)}
          />
          <AlertModal
            open={asking}
            onClose={() => setAsking(false)}
            title="Are you sure this serial is wrong?"
            confirmTitle="Yes, delete"
            onConfirm={() => {
              form.setField('wrongSerial', serialNo);
              setAsking(false);
            }}
          />
        </OnePageForm>
      </Sheet>
      <LeaveQuestion
        sending={busy}
        open={open && leaving}
        onClose={() => setLeaving(false)}
        onConfirm={onClose}
      />
    </>
  );
}
