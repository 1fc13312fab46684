import { PermissionsMapper } from '@/common/permission-names';
import type { AddressAttribute } from '@/session/records';
import { useAddressAttribute } from '@/shared-views/address/countries';

import {
  addressLine,
  DayField,
  money,
  number,
  TextFields,
  useAgeHint,
  type FormOf,
  type TextSpec,
} from '../entry/fields';
import { FormSection } from '../entry/form-section';
import { phoneWithin } from '../entry/phone';
import { amount, type EntryMode } from '../entry/records';
import { isLocked, type SPEntryRecord } from './records';

const place: TextSpec<SPEntryRecord> = {
  ...addressLine,
  field: 'placeOfSwast',
  label: 'Place of swastayani*',
  placeholder: 'Enter full address with pincode',
};

const offerings: TextSpec<SPEntryRecord>[] = [
  {
    ...money,
    field: 'dikshaPranami',
    label: 'Swastayani Pranami*',
    placeholder: 'Enter KXRNM',
  },
  {
    ...money,
    field: 'acharyaPranami',
    label: 'Acharya pranami*',
    placeholder: 'Enter APRNM',
  },
];

/** The message for a phone number that doesn't fit its country, shown while it is typed. */
function contactHint(text: string | undefined, country: AddressAttribute) {
  if (!text) return null;
  const { contactNumberRegex: pattern, contactNumberLength: length } = country;
  if (pattern && !matches(pattern, text)) return 'Invalid contact number format';
  return !Number(length) || text.length === Number(length)
    ? null
    : `Contact number must be ${length} digits`;
}

/** An invalid pattern from the service must not block anybody. */
function matches(pattern: string, text: string) {
  try {
    return new RegExp(pattern).test(text);
  } catch {
    return true;
  }
}

type Props = { form: FormOf<SPEntryRecord>; mode: EntryMode };

export function PersonalSection({ form, mode }: Props) {
  const { data, errors } = form.state;
  const country = useAddressAttribute(data.permCountry);
  const { least, hint } = useAgeHint(data.age, PermissionsMapper.SP_ENTRY_DIKSHA_MIN_AGE);
  const fields: TextSpec<SPEntryRecord>[] = [
    {
      keyboardType: 'phone-pad',
      clean: (text, before) => phoneWithin(country, text, before),
      field: 'mobile',
      label: 'Contact number*',
      placeholder: 'Enter contact number',
    },
    place,
    {
      ...number(2),
      field: 'age',
      label: 'Age*',
      placeholder: `Enter age (min ${least ?? '--'})`,
    },
    ...offerings,
  ];
  const tooLittle = amount(data.dikshaPranami) < amount(data.acharyaPranami);
  return (
    <FormSection title="Personal Information">
      <TextFields
        form={form}
        fields={fields}
        readOnly={isLocked(data)}
        hints={{
          mobile: contactHint(data.mobile, country),
          age: hint,
          dikshaPranami: tooLittle
            ? 'Swastayani Pranami cannot be less than Acharya Pranami'
            : null,
        }}
      />
      <DayField
        label="Date of swastayani*"
        mode={mode}
        value={data.dateOfSwast}
        onChange={(day) => form.setField('dateOfSwast', day)}
        error={errors.dateOfSwast}
        earliest={PermissionsMapper.SP_ENTRY_ALLOWED_DATE}
      />
    </FormSection>
  );
}
