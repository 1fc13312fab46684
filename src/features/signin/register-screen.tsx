import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { useAction } from '@/api/use-action';
import { useLookup } from '@/api/use-lookup';
import { useForm } from '@/common/form';
import { digits, nameChars } from '@/common/input';
import { navigate } from '@/common/navigation';
import { useDebouncedPincode } from '@/common/places';
import { showToast } from '@/common/toast';
import { INDIA } from '@/shared-views/address';
import { PrimaryButton } from '@/ui/buttons';
import { ChoiceField } from '@/ui/forms/choice';
import { TextInput } from '@/ui/forms/text-input';
import { PrimaryText } from '@/ui/text';

import { SignInFrame } from './frame';
import { NewPasswordFields, useNewPassword } from './new-password';
import { fetchPlace, startRegistration } from './queries';
import { refusalOf } from './records';

const ROLES = ['FIELD WORKER', 'MANDIR WORKER'];
const ADDRESS_LENGTH = 120;
const PIN_LENGTH = Number(INDIA.pinLength);
const meta = { simple: true };

/** Keeps the keyboard from changing what is typed. */
const plainText = { keyboardType: 'email-address', autoCapitalize: 'none' } as const;

const empty = {
  firstName: '',
  lastName: '',
  contactNumber: '',
  email: '',
  address: '',
  role: ROLES[0],
  pinCode: '',
};
type Form = typeof empty;

/** What a field keeps of the typed text; one that isn't named keeps all. */
const restrictions: Partial<Record<keyof Form, (text: string) => string>> = {
  firstName: nameChars,
  lastName: nameChars,
  contactNumber: (text) => digits(text, 10),
  pinCode: (text) => digits(text, PIN_LENGTH),
};

/** Lets a new worker ask for an account. */
export function RegisterScreen() {
  const { state, setField } = useForm(empty);
  const form = state.data;
  const { password, repetition, fields } = useNewPassword(form);
  const place = usePlaceOfPin(form.pinCode);
  const signUp = useAction(startRegistration, {
    onSuccess: (registration) => navigate('Verifynewuserscreen', { data: registration }),
    meta,
  });

  const input = (field: keyof Form) => ({
    value: form[field],
    onChangeText: (text: string) => setField(field, restrictions[field]?.(text) ?? text),
  });

  function handleRegistration() {
    const refusal = refusalOf(form);
    if (refusal) showToast(refusal, 'error');
    else {
      signUp.run({
        ...form,
        pinCode: Number(form.pinCode),
        stateName: place.stateName,
        districtName: place.districtName,
        password,
        confirmPassword: repetition,
      });
    }
  }

  return (
    <SignInFrame title="Register on kx" link="login">
      <TextInput
        label="First Name*"
        placeholder="Enter your first name"
        autoComplete="given-name"
        {...plainText}
        {...input('firstName')}
      />
      <TextInput
        label="Last Name*"
        placeholder="Enter your last name"
        autoComplete="family-name"
        {...plainText}
        {...input('lastName')}
      />
      <TextInput
        label="Contact Number*"
        placeholder="Enter your phone number"
        keyboardType="phone-pad"
        autoComplete="tel-national"
        {...input('contactNumber')}
      />
      <TextInput
        label="Email ID*"
        placeholder="Enter your email id"
        autoComplete="email"
        {...plainText}
        {...input('email')}
      />
      <NewPasswordFields
        {...fields}
        first={{ label: 'Password*', placeholder: 'Enter your password' }}
        second={{ label: 'Confirm Password*', placeholder: 'Confirm your password' }}
      />
      <View>
        <PrimaryText style={styles.counter}>
          {form.address.length} / {ADDRESS_LENGTH}
        </PrimaryText>
        <TextInput
          label="Address*"
          placeholder="Enter complete address"
          multiline
          numberOfLines={5}
          maxLength={ADDRESS_LENGTH}
          {...input('address')}
        />
      </View>
      <ChoiceField
        label="Role Type"
        prompt=""
        title="Role Type"
        value={form.role}
        rows={ROLES}
        onChoose={(role) => setField('role', role)}
      />
      <TextInput
        label="PIN Code*"
        placeholder="Enter your PIN Code"
        keyboardType="number-pad"
        {...input('pinCode')}
      />
      <TextInput
        label="State*"
        placeholder="Auto-filled from Pincode"
        readOnly
        busy={place.looking}
        value={place.stateName ?? ''}
      />
      {place.districts.length > 1 ? (
        <ChoiceField
          label="District"
          prompt="(Select district)"
          title="District"
          value={place.districtName}
          rows={place.districts}
          onChoose={place.setDistrictName}
        />
      ) : (
        <TextInput
          label="District*"
          placeholder="Auto-filled from Pincode"
          readOnly
          value={place.districtName ?? ''}
        />
      )}
      <PrimaryButton
        title="Sign up"
        busy={signUp.busy}
        disabled={place.looking}
        onPress={handleRegistration}
      />
    </SignInFrame>
  );
}

/** The state and district of a PIN code. Those found last stay until the code is emptied. */
function usePlaceOfPin(pin: string) {
  const [districts, setDistricts] = useState<string[]>([]);
  const [stateName, setStateName] = useState<string | undefined>('');
  const [districtName, setDistrictName] = useState<string | null | undefined>('');

  const lookup = useLookup(fetchPlace, (found) => {
    const { states = [], districts: choices = [] } = found ?? {};
    setStateName(states[0]);
    setDistricts(choices);
    setDistrictName(choices.length > 1 ? null : choices[0]);
  });

  useDebouncedPincode({
    pin,
    attribute: INDIA,
    handlePinChange: (complete) => {
      Keyboard.dismiss();
      lookup.run(complete, meta);
    },
    clearPinData: () => {
      setStateName('');
      setDistricts([]);
      setDistrictName('');
    },
    onChangePin: (typed) => {
      if (typed.length < PIN_LENGTH) lookup.drop();
    },
  });

  return { stateName, districtName, districts, setDistrictName, looking: lookup.busy };
}

const styles = StyleSheet.create({
  counter: { position: 'absolute', right: 0, fontSize: 14 },
});
