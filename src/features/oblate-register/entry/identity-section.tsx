import type { ComponentProps } from 'react';

import { ungrouped } from '@/common/input';
import { extractConfigArrays } from '@/session/config-values';
import { useSession } from '@/session/context';
import { DocumentField } from '@/shared-views/documents/document-field';
import { AADHAAR, PAN, useUniversalIdValidation } from '@/shared-views/documents/identity-numbers';
import { ChoiceField } from '@/ui/forms/choice';
import { TextInput } from '@/ui/forms/text-input';
import { PrimaryText } from '@/ui/text';

import { memoByFields, type FormOf } from './fields';
import { FormSection } from './form-section';
import { PledgePopup } from './pledge';
import { hasBackPage, type EntryRecord, type PictureField } from './records';
import { SignatureField } from './signature-field';

/** What differs between the KX and the SP form. */
export type IdentityTexts = {
  section: string;
  note: string;
  type: string;
  noType: string;
  number: string;
  /** The end of the placeholder, as in "Enter PAN number". */
  numberPrompt: string;
  frontPage: string;
  backPage: string;
  sign: string;
  pledge: string;
};

type Props = {
  form: FormOf<EntryRecord>;
  texts: IdentityTexts;
  /** The settings that hold the types and the pledge. */
  settings: { types: string; pledge: string };
  /** Options for the photos of the ID's pages. */
  pages?: Partial<ComponentProps<typeof DocumentField>>;
  /** The pledge opens in its first language each time, not in the one chosen last. */
  pledgeStartsOver?: boolean;
};

/** The length and the keyboard for each type of ID whose number has a fixed length. */
const numbers: Record<string, { maxLength: number; keyboardType: 'number-pad' | 'ascii-capable' }> =
  {
    aadhar: { maxLength: AADHAAR.length, keyboardType: 'number-pad' },
    pan: { maxLength: PAN.length, keyboardType: 'ascii-capable' },
  };

function Identity({ form, texts, settings, ...options }: Props) {
  const { refreshDate } = useSession();
  const { data, errors } = form.state;
  const { govIdType: type } = data;
  const { idError, validate, clearError } = useUniversalIdValidation();

  function chooseType(chosen: string) {
    if (chosen === type) return;
    clearError();
    form.setFields({
      govIdType: chosen,
      govIdNum: '',
      govIdFrontPage: null,
      govIdBackPage: null,
    });
  }

  const picture = (field: PictureField) => ({
    value: data[field],
    onChange: (file: EntryRecord[PictureField]) => form.setField(field, file),
    error: errors[field],
  });

  return (
    <FormSection title={texts.section}>
      <PrimaryText style={{ fontStyle: 'italic' }}>{texts.note}</PrimaryText>
      <ChoiceField
        label={texts.type}
        title={texts.noType}
        prompt={texts.noType}
        rows={extractConfigArrays(refreshDate, settings.types) ?? []}
        value={type?.toUpperCase()}
        isChosen={(row) => row === type}
        onChoose={chooseType}
      />
      {type ? (
        <>
          <TextInput
            label={texts.number}
            placeholder={`Enter ${type.toUpperCase()} ${texts.numberPrompt}`}
            autoCapitalize="characters"
            autoCorrect={false}
            {...numbers[type]}
            value={data.govIdNum ?? ''}
            clean={(typed) => ungrouped(typed).toUpperCase()}
            onChangeText={(typed) => {
              clearError();
              form.setField('govIdNum', typed);
            }}
            onLeave={() => validate(data.govIdNum)}
            error={errors.govIdNum || idError}
          />
          {/* The key drops a photo of the former type that is still being processed. */}
          <DocumentField
            key={`${type} front`}
            label={texts.frontPage}
            title="Govt. Id Front Page"
            {...options.pages}
            {...picture('govIdFrontPage')}
          />
          {hasBackPage(data) && (
            <DocumentField
              key={`${type} back`}
              label={texts.backPage}
              title="Govt. Id Back Page"
              {...options.pages}
              {...picture('govIdBackPage')}
            />
          )}
          <SignatureField
            label="Worker's signature*"
            name="workerSign"
            prompt={texts.sign}
            {...picture('workerSign')}
          />
          {data.isAgree ? (
            <SignatureField
              label="Devotee's signature*"
              name="devoteeSign"
              prompt={texts.sign}
              {...picture('devoteeSign')}
            />
          ) : (
            <PledgePopup
              setting={settings.pledge}
              title={texts.pledge}
              startsOver={options.pledgeStartsOver}
              onAccept={() => form.setField('isAgree', 'true')}
            />
          )}
        </>
      ) : null}
    </FormSection>
  );
}

const ownFields: (keyof EntryRecord)[] = [
  'govIdType',
  'govIdNum',
  'govIdFrontPage',
  'govIdBackPage',
  'workerSign',
  'devoteeSign',
  'isAgree',
];

/** The devotee's proof of identity, the signatures and the pledge. */
export const IdentitySection = memoByFields(ownFields, Identity);
