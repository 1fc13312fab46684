import { useState } from 'react';

import { messageOf } from '@/api/answers';
import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import type { UploadFile } from '@/platform/upload-file';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { ChoiceField } from '@/ui/forms/choice';
import { TextInput } from '@/ui/forms/text-input';
import { BlockSubmit } from '@/ui/forms/use-block-submit';

import type { FamilyUpdateStatus } from '../members/records';
import { CameraPermissionPrompt } from './camera-permission-prompt';
import { DocumentField } from './document-field';
import {
  identityKinds,
  identityRecordOf,
  saveIdentity,
  validateIdentity,
  withKind,
  type IdentityKind,
  type IdentityUploadRecord,
} from './identity';

const kinds = Object.keys(identityKinds) as IdentityKind[];
const NO_TYPE = 'Please select type first';

type Props = {
  member: FamilyUpdateStatus;
  onClose: () => void;
  /** Gets the record that the service has accepted, for the list that shows the member. */
  onSaved: (record: IdentityUploadRecord) => void;
};

/**
 * Files or corrects a member's PAN or Aadhaar card: its number, name and photo. No page opens it
 * yet; it is made for a `SidePanel`.
 */
export function IdentityComponent({ member, onClose, onSaved }: Props) {
  const [record, setRecord] = useState(() => identityRecordOf(member));
  const [photo, setPhoto] = useState<UploadFile | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [blocks, setBlocks] = useState(0);
  const onFile = Boolean(member.docSubmitted);
  const { docType } = record;
  const isPan = docType === 'PAN CARD';
  const kind = docType ? identityKinds[docType] : null;
  const number = kind ? record[kind.number] : '';

  const { run: save, busy } = useAction(
    async (filled: IdentityUploadRecord) => {
      showSuccess(messageOf(await saveIdentity(filled, onFile)));
      onSaved(filled);
    },
    { onSuccess: onClose },
  );

  const change = (fields: Partial<IdentityUploadRecord>) => setRecord({ ...record, ...fields });

  function chooseKind(chosen: IdentityKind) {
    setRecord(withKind(record, chosen, member));
    setPhoto(null);
    setError(null);
  }

  function submit() {
    if (!kind) return;
    save({ ...record, memPanNo: record.memPanNo.toUpperCase(), [kind.photo]: photo });
  }

  return (
    <>
      <ChoiceField
        title="Select type"
        prompt="Select type"
        rows={kinds}
        value={docType}
        onChoose={chooseKind}
      />
      <TextInput
        label={docType ? `Enter ${docType}` : NO_TYPE}
        placeholder={
          docType ? `Type your ${docType} number ${isPan ? 'in Uppercase' : ''}` : NO_TYPE
        }
        value={number}
        error={error}
        readOnly={!kind}
        keyboardType={isPan ? 'name-phone-pad' : 'numeric'}
        autoCapitalize="characters"
        autoCorrect={false}
        clean={(typed) => typed.replace(/\s/g, '').slice(0, kind?.length)}
        onChangeText={(typed) => kind && change({ [kind.number]: typed })}
        onBlur={() => docType && setError(validateIdentity(docType, number))}
      />
      <TextInput
        label="Name"
        placeholder={`Type your name as per ${docType}`}
        value={record.memGovName ?? ''}
        keyboardType="name-phone-pad"
        onChangeText={(memGovName) => change({ memGovName })}
      />
      <CameraPermissionPrompt />
      <BlockSubmit value={setBlocks}>
        <DocumentField title="Govt. Id Front Page" value={photo} onChange={setPhoto} />
      </BlockSubmit>
      <PrimaryButton
        icon="check"
        title={onFile ? 'Update' : 'Save'}
        disabled={!kind || Boolean(error) || number.length < kind.length || blocks > 0}
        busy={busy}
        onPress={submit}
      />
      <ButtonOpacity label="No, cancel" onPress={onClose} />
    </>
  );
}
