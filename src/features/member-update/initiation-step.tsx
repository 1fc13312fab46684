import { useState } from 'react';

import { isEmail, isPhoneNumber, phoneDigits } from '@/common/input';
import { FamilyCodeField } from '@/shared-views/family/family-code-field';
import { ACTIVE, INACTIVE } from '@/shared-views/members/record-status';
import { ChoiceField } from '@/ui/forms/choice';
import { SecondaryInput } from '@/ui/forms/field';
import type { StepProps } from '@/ui/forms/step-form';
import { TextInput } from '@/ui/forms/text-input';

import { DECEASED, isActive, linkFields, type UpdateForm } from './records';

const statuses = [
  { text: 'Active', memStatus: ACTIVE, inactiveReason: null },
  { text: 'Inactive', memStatus: INACTIVE, inactiveReason: DECEASED },
];

/** Whether the member is active, the family the member belongs to, and how to reach the member. */
export function InitiationInformationScreen({ form }: StepProps<UpdateForm>) {
  const { state, setField, setFields } = form;
  const { data, errors } = state;
  const star = isActive(data) ? '*' : '';
  const [phoneNote, setPhoneNote] = useState('');
  const [emailNote, setEmailNote] = useState('');

  function leavePhone() {
    const fine = !data.contactNumber || isPhoneNumber(data.contactNumber);
    setPhoneNote(fine ? '' : 'Enter a correct phone number of 10 digits');
  }

  function leaveEmail() {
    const address = (data.email ?? '').trim();
    const fine = !address || isEmail(address);
    setEmailNote(fine ? '' : 'Please provide a valid email');
    if (fine && address) setField('email', address);
  }

  return (
    <>
      <ChoiceField
        label="Dikshyarthi Status"
        title="Select a status"
        prompt="(Select a status)"
        rows={statuses}
        asWritten
        text={({ text }) => text}
        value={statuses.find(({ memStatus }) => memStatus === data.memStatus)?.text}
        onChoose={({ memStatus, inactiveReason }) => setFields({ memStatus, inactiveReason })}
        error={errors.memStatus}
      />
      {data.memStatus === INACTIVE && (
        <SecondaryInput fixed label="Inactive Reason" value="Deceased" />
      )}
      <FamilyCodeField
        label={`Family code${star}`}
        code={data.memberFamilyCode ?? ''}
        name={data.fullName}
        linked={Boolean(data.memCode)}
        onChange={(code) => setFields({ memberFamilyCode: code, ...linkFields() })}
        onLink={(person, memberFamilyCode) =>
          setFields({ memberFamilyCode, ...linkFields(person) })
        }
        error={errors.memberFamilyCode}
      />
      <TextInput
        label={`Phone number${star}`}
        placeholder="Enter Contact Number"
        keyboardType="phone-pad"
        value={data.contactNumber ?? ''}
        clean={phoneDigits}
        onChangeText={(text) => setField('contactNumber', text)}
        onLeave={leavePhone}
        error={errors.contactNumber || phoneNote}
      />
      <TextInput
        label="Email address"
        placeholder="Enter email"
        keyboardType="email-address"
        autoCapitalize="none"
        value={data.email ?? ''}
        onChangeText={(text) => setField('email', text)}
        onLeave={leaveEmail}
        error={emailNote}
      />
    </>
  );
}
