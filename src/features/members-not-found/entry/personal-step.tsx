import { useLookup } from '@/api/use-lookup';
import type { Form } from '@/common/form';
import { normalizePhone, phoneDigits } from '@/common/input';
import { showNotice } from '@/common/notice';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import type { FamilyCodeMember } from '@/session/records';
import { FamilyCodeField } from '@/shared-views/family/family-code-field';
import { ritwiks } from '@/shared-views/people/lists';
import { PeoplePicker } from '@/shared-views/people/people-picker';
import { ChoiceField } from '@/ui/forms/choice';
import type { StepProps } from '@/ui/forms/step-form';
import { TextInput } from '@/ui/forms/text-input';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';

import { fetchFilingPermission } from '../queries';
import { fullName, type KXNFForm } from '../records';
import { hasHusband } from './rules';
import { SurnameSearchField } from './surname-field';

const genders = { M: 'Male', F: 'Female' };
const maritalStatuses = { M: 'Married', U: 'Unmarried' };

/** Who the member is, in which family, and who initiated him. */
export function PersonalInfo({ form }: StepProps<KXNFForm>) {
  const { setField, setFields } = form;
  const { data, errors } = form.state;
  return (
    <>
      <NameFields form={form} of="dikshyarthi" />
      <VerifiedFamilyCode form={form} />
      <TextInput
        label="Contact number*"
        placeholder="Enter contact number"
        keyboardType="phone-pad"
        selectTextOnFocus
        value={normalizePhone(data.contactNumber)}
        clean={phoneDigits}
        onChangeText={(text) => setField('contactNumber', text)}
        error={errors.contactNumber}
      />
      <CodeField
        label="Gender*"
        prompt="Select gender"
        texts={genders}
        value={data.gender}
        onChoose={(gender) => setFields({ gender, maritialStatus: gender === 'M' ? 'U' : '' })}
        error={errors.gender}
      />
      {data.gender === 'F' && (
        <CodeField
          label="Marital Status"
          prompt="Select Marital Status"
          texts={maritalStatuses}
          value={data.maritialStatus}
          onChoose={(status) => setField('maritialStatus', status)}
        />
      )}
      <NameFields form={form} of="guardian" />
      {hasHusband(data) && <NameFields form={form} of="husband" />}
      <PeoplePicker
        people={ritwiks}
        label="Ritwik's name"
        placeholder="Type ritwik name"
        searchPlaceholder="Search ritwik name"
        text={data.ritwickName ?? ''}
        picked={Boolean(data.ritwickCode)}
        // An edit of the name makes the picked person's code stale.
        onChangeText={(text) => setFields({ ritwickName: text, ritwickCode: '' })}
        onPick={({ wfn, rc }) => setFields({ ritwickName: wfn, ritwickCode: rc })}
        onUnknown={(ritwickName) => setFields({ ritwickName, ritwickCode: '' })}
      />
    </>
  );
}

/** What the sheet of surnames calls each person. */
const persons = { dikshyarthi: 'Diksharthi', guardian: 'Guardian', husband: 'husband' };

type NameProps = { form: Form<KXNFForm>; of: keyof typeof persons };

function NameFields({ form, of }: NameProps) {
  const { state, setField } = form;
  const whose = `${of[0].toUpperCase()}${of.slice(1)}'s`;

  const name = (field: keyof KXNFForm) => ({
    autoCapitalize: 'words' as const,
    autoCorrect: false,
    selectTextOnFocus: true,
    value: String(state.data[field] ?? ''),
    onChangeText: (text: string) => setField(field, text),
    error: state.errors[field],
  });

  return (
    <>
      <TextInput
        label={`${whose} First name`}
        placeholder="Enter first name"
        {...name(`${of}FName`)}
      />
      <TextInput
        label={`${whose} Middle name`}
        placeholder="Enter middle name"
        {...name(`${of}MName`)}
      />
      <SurnameSearchField
        label={`${whose} Last name`}
        fieldKey={persons[of]}
        placeholder={`Type ${of}'s surname`}
        value={state.data[`${of}LName`]}
        onSelect={(surname) => setField(`${of}LName`, surname)}
        error={state.errors[`${of}LName`]}
      />
    </>
  );
}

const linkFields = (person?: FamilyCodeMember): Partial<KXNFForm> => ({
  phlMemCode: person?.mem_key ?? '',
  phlMemName: person?.mem_name ?? '',
  phlMemSurname: person?.mem_surname ?? '',
});

/** The picked person counts only once the service allows him to be filed. */
function VerifiedFamilyCode({ form }: Pick<NameProps, 'form'>) {
  const { state, setFields } = form;
  const { familyCode, phlMemCode } = state.data;
  const name = fullName(state.data);

  const check = useLookup(
    ({ person }: { person: FamilyCodeMember; code: string; name: string }, signal) =>
      fetchFilingPermission(person.mem_key, signal),
    (answer, found) => {
      if (answer?.isAllowed === true) {
        const { person, code, name: comparedName } = found;
        setFields({ familyCode: code, ...linkFields(person), comparedName });
      } else showNotice('Alert message!', answer?.message || SOMETHING_WENT_WRONG);
    },
  );
  useBlockSubmit(check.busy);

  return (
    <FamilyCodeField
      label="Family code*"
      code={familyCode ?? ''}
      name={name}
      nameFirst="Please enter the dikshyarthi first and last name"
      linked={Boolean(phlMemCode)}
      onChange={(code) => {
        check.drop();
        setFields({ familyCode: code, ...linkFields() });
      }}
      onLink={(person, code) => check.run({ person, code, name })}
      error={state.errors.familyCode}
    />
  );
}

type CodeProps<Code extends string> = {
  label: string;
  prompt: string;
  /** What each code stands for. */
  texts: Record<Code, string>;
  value: string | null | undefined;
  onChoose: (code: Code) => void;
  error?: string | null;
};

function CodeField<Code extends string>({ texts, value, prompt, ...field }: CodeProps<Code>) {
  return (
    <ChoiceField
      {...field}
      title={prompt}
      prompt={prompt}
      rows={Object.keys(texts) as Code[]}
      text={(code) => texts[code]}
      value={texts[value as Code]}
    />
  );
}
