import { useState } from 'react';

import type { Form } from '@/common/form';
import { phoneDigits, withoutBlanks } from '@/common/input';
import { formatPhoneNumber } from '@/common/numbers';
import { joinNames } from '@/common/text';
import type { UserInfo } from '@/session/records';
import { useCascadeAddress } from '@/shared-views/address/cascade';
import { PinField } from '@/shared-views/address/pin-field';
import { usePinPlaces } from '@/shared-views/address/use-pin-places';
import { Section } from '@/shared-views/cards/record-card';
import { ChoiceField } from '@/ui/forms/choice';
import { TextInput } from '@/ui/forms/text-input';

import { groupByRoleAndState, restoredFields, type Details } from './records';
import { RoleAreas } from './role-areas';

type Props = { user: UserInfo; form: Form<Details>; editing: boolean };

/** What the profile holds. While it is edited, the user's own fields stand out. */
export function ProfileSections({ user, form, editing }: Props) {
  const { data, errors } = form.state;
  const own = { readOnly: !editing, highlighted: editing };
  const philName = user.phl_mem_name && joinNames(user.phl_mem_name, user.phl_mem_surname);
  return (
    <>
      <Section title="Personal details :">
        <Fixed label="Full name" value={joinNames(user.first_name, user.last_name)} />
        <Fixed label="Philanthrophy name" value={philName} />
        <TextInput
          {...own}
          label="Contact number"
          keyboardType="number-pad"
          value={data.contact_number}
          clean={phoneDigits}
          onChangeText={(text) => form.setField('contact_number', text)}
          error={errors.contact_number}
        />
        <Fixed label="KX updated Contact number" value={formatPhoneNumber(user.contact_number2)} />
        <TextInput
          {...own}
          label="Email address"
          keyboardType="email-address"
          autoCapitalize="none"
          autoCorrect={false}
          value={data.verifiedEmailId}
          clean={withoutBlanks}
          onChangeText={(text) => form.setField('verifiedEmailId', text)}
          error={errors.verifiedEmailId}
        />
        <Fixed label="Family code" value={user.family_code} />
      </Section>
      <Section title="Permission details :">
        {[...groupByRoleAndState(user.roleLocationList)].map(([role, states]) => (
          <RoleAreas key={role} role={role} states={states} />
        ))}
      </Section>
      <Section title="Address details :">
        <AddressFields key={String(editing)} form={form} editing={editing} />
      </Section>
    </>
  );
}

function AddressFields({ form, editing }: Omit<Props, 'user'>) {
  const { data, errors, initial } = form.state;
  const own = { readOnly: !editing, highlighted: editing };
  const [pinTyped, setPinTyped] = useState(false);
  const places = usePinPlaces(
    { pin: data.pincode, state: data.state_name, district: data.district_name },
    ({ state, district }) =>
      form.setFields({
        ...(state && { state_name: state }),
        ...(district && { district_name: district }),
      }),
    { by: 'short', idle: !pinTyped },
  );
  const { districts } = useCascadeAddress(places.places, { state: data.state_name });

  function typePin(pincode: string) {
    setPinTyped(true);
    form.setFields({ pincode, state_name: '', district_name: '' });
  }

  /** A field that was only emptied gets back what it held. */
  function leave() {
    form.setFields((typed) => restoredFields(typed, initial));
    if (!data.pincode) setPinTyped(false);
  }

  return (
    <>
      <TextInput
        {...own}
        label="Address"
        multiline
        value={data.address}
        onChangeText={(text) => form.setField('address', text)}
        onBlur={leave}
      />
      <PinField
        {...own}
        label="PIN code"
        placeholder="Enter PIN code"
        pin={data.pincode}
        onChange={typePin}
        onLeave={leave}
        places={places}
        error={errors.pincode}
      />
      {districts.length > 1 ? (
        <ChoiceField
          label="District"
          title="Select a district"
          prompt="(Select district)"
          rows={districts}
          value={data.district_name}
          onChoose={(district) => form.setField('district_name', district)}
        />
      ) : (
        <Fixed label="District" value={data.district_name} />
      )}
      <Fixed label="State" value={data.state_name} />
    </>
  );
}

const Fixed = ({ label, value }: { label: string; value?: string | null }) => (
  <TextInput readOnly label={label} value={value || '---'} />
);
