import { useState } from 'react';

import { useLookup } from '@/api/use-lookup';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { PermissionsMapper } from '@/common/permission-names';
import { extractConfigArrays } from '@/session/config-values';
import { useSession } from '@/session/context';
import { useAddressAttribute } from '@/shared-views/address/countries';
import { fetchFamilyCodeMembers } from '@/shared-views/family/family-members';
import { ChoiceField } from '@/ui/forms/choice';
import { TextInput } from '@/ui/forms/text-input';

import {
  addressLine,
  capitals,
  DayField,
  memoByFields,
  money,
  number,
  TextFields,
  useAgeHint,
  type FormOf,
  type TextSpec,
} from '../entry/fields';
import { FormSection } from '../entry/form-section';
import { phoneFromIndia } from '../entry/phone';
import type { EntryMode } from '../entry/records';
import { isOther, type KXEntryRecord } from './records';

const place: TextSpec<KXEntryRecord> = {
  ...addressLine,
  field: 'placeOfInit',
  label: 'Place of initiation*',
  placeholder: 'Enter initiation address',
};

const otherVarna: TextSpec<KXEntryRecord>[] = [
  {
    ...capitals,
    clean: String,
    multiline: true,
    field: 'otherVarnaName',
    label: 'Other Varna*',
    placeholder: 'Enter other varna',
  },
];

const family: TextSpec<KXEntryRecord>[] = [
  {
    ...number(2),
    field: 'initMemCount',
    label: 'Number of initiated devotees in family :',
    placeholder: 'Enter devotee count',
  },
];

const offerings = (star: string): TextSpec<KXEntryRecord>[] => [
  {
    ...money,
    field: 'dikshaPranami',
    label: `Diksha pranami${star}`,
    placeholder: 'Enter diksha pranami',
  },
  {
    ...money,
    field: 'acharyaPranami',
    label: `Acharya pranami${star}`,
    placeholder: 'Enter acharya pranami',
  },
];

const offeringsOf = { online: offerings('*'), offline: offerings('') };

type Identity = 'race' | 'varna' | 'qualification' | 'occupation';

type Props = { form: FormOf<KXEntryRecord>; mode: EntryMode };

function Personal({ form, mode }: Props) {
  const { data, errors } = form.state;
  const countries = [useAddressAttribute(data.presCountry), useAddressAttribute(data.permCountry)];
  const { least, hint } = useAgeHint(data.age, PermissionsMapper.KX_MIN_AGE);
  const mobile: TextSpec<KXEntryRecord> = {
    keyboardType: 'phone-pad',
    clean: (text, before) => phoneFromIndia(countries, text, before),
    field: 'mobile',
    label: 'Contact number*',
    placeholder: 'Enter contact number',
  };
  const age = {
    ...number(2),
    field: 'age' as const,
    label: `Age* (min ${least ?? '--'})`,
    placeholder: 'Enter age',
  };
  return (
    <FormSection title="Personal Information">
      <TextFields form={form} fields={[mobile, place]} />
      <TextFields form={form} fields={[age]} hints={{ age: hint }} />
      <IdentityChoice form={form} field="race" />
      <IdentityChoice form={form} field="varna" />
      {isOther(data.varna) && <TextFields form={form} fields={otherVarna} />}
      <IdentityChoice form={form} field="qualification" />
      <IdentityChoice form={form} field="occupation" />
      <TextFields form={form} fields={family} />
      <FamilyCode code={data.familyCode} onChange={(code) => form.setField('familyCode', code)} />
      <TextFields form={form} fields={offeringsOf[mode]} />
      <DayField
        label="Date of initiation*"
        mode={mode}
        value={data.dateOfInit}
        onChange={(day) => form.setField('dateOfInit', day)}
        error={errors.dateOfInit}
        earliest={PermissionsMapper.KX_ENTRY_ALLOWED_DATE}
      />
    </FormSection>
  );
}

const ownFields: (keyof KXEntryRecord)[] = [
  'presCountry',
  'permCountry',
  'mobile',
  'placeOfInit',
  'age',
  'race',
  'varna',
  'otherVarnaName',
  'qualification',
  'occupation',
  'initMemCount',
  'familyCode',
  'dikshaPranami',
  'acharyaPranami',
  'dateOfInit',
];

export const PersonalSection = memoByFields(ownFields, Personal);

function IdentityChoice({ form, field }: { form: FormOf<KXEntryRecord>; field: Identity }) {
  const { refreshDate } = useSession();
  const lists = extractConfigArrays<Partial<Record<Identity, string[]>>>(
    refreshDate,
    PermissionsMapper.KX_SOCIAL_IDENTITIES,
  );
  const choose = (value: string) =>
    form.setFields({ [field]: value, ...(field === 'varna' && { otherVarnaName: '' }) });
  return (
    <ChoiceField
      label={`${field[0].toUpperCase()}${field.slice(1)}*`}
      title={`Select ${field}`}
      prompt={`Select ${field}`}
      rows={lists?.[field] ?? []}
      value={form.state.data[field]}
      onChoose={choose}
      onClear={() => choose('')}
      optional
      error={form.state.errors[field]}
    />
  );
}

type CodeProps = { code: string | undefined; onChange: (code: string) => void };

/** The family's code in the phil records, with a mark if the service knows it. */
function FamilyCode({ code = '', onChange }: CodeProps) {
  const [known, setKnown] = useState(false);
  const { run, drop, busy } = useLookup(fetchFamilyCodeMembers, (found) =>
    setKnown(found.length > 0),
  );

  function type(next: string) {
    onChange(next);
    setKnown(false);
    if (next.length === FAMILY_CODE_LENGTH) run(next);
    else drop();
  }

  return (
    <TextInput
      label="Family code :"
      placeholder="Enter family code"
      keyboardType="number-pad"
      value={code}
      clean={(text) => digits(text, FAMILY_CODE_LENGTH)}
      onChangeText={type}
      busy={busy}
      icon={known ? { name: 'verified-user', type: 'MaterialIcons' } : undefined}
    />
  );
}
