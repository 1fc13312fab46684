import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { useAction } from '@/api/use-action';
import { useForm } from '@/common/form';
import { nameChars, phoneDigits, withoutBlanks } from '@/common/input';
import { navigate } from '@/common/navigation';
import { showToast } from '@/common/toast';
import { useCascadeAddress } from '@/shared-views/address/cascade';
import { INDIA, isWholePin } from '@/shared-views/address/countries';
import { PinField } from '@/shared-views/address/pin-field';
import { pickAddress, toFormFields, type AddressFields } from '@/shared-views/address/records';
import { usePinChange } from '@/shared-views/address/use-pin-change';
import { usePinPlaces } from '@/shared-views/address/use-pin-places';
import { PrimaryButton } from '@/ui/buttons';
import { ChoiceField } from '@/ui/forms/choice';
import { TextInput } from '@/ui/forms/text-input';
import { PrimaryText } from '@/ui/text';

import { SignInFrame } from './frame';
import { NewPasswordFields, useNewPassword } from './new-password';
import { startRegistration } from './queries';
import { refusalOf, registrationRules } from './records';

const ROLES = ['FIELD WORKER', 'MANDIR WORKER'];
const ADDRESS_LENGTH = 120;
const meta = { simple: true };

/** The e-mail keyboard, because it doesn't autocorrect names. */
const plainText = { keyboardType: 'email-address', autoCapitalize: 'none' } as const;

const empty = {
  firstName: '',
  lastName: '',
  contactNumber: '',
  email: '',
  address: '',
  role: ROLES[0],
  pinCode: '',
  state: '',
  district: '',
};
type Form = typeof empty;

const addressFields = {
  line: 'address',
  pin: 'pinCode',
  state: 'state',
  district: 'district',
} as const satisfies AddressFields<Form>;

/** Filters the typed text of a field. Fields without an entry keep all of it. */
const restrictions: Partial<Record<keyof Form, (text: string) => string>> = {
  firstName: nameChars,
  lastName: nameChars,
  contactNumber: phoneDigits,
  email: withoutBlanks,
};

/** Lets a new worker ask for an account. */
export function RegisterScreen() {
  const { state, setField, setFields, check } = useForm(empty);
  const [refusals, setRefusals] = useState(0);
  const form = state.data;
  const { pinCode: pin, state: stateName, district, ...details } = form;
  const { password, repetition, fields } = useNewPassword(form);
  const address = pickAddress<string>(form, addressFields);
  const found = usePinPlaces(address, setFields, { by: 'short' });
  const changesWith = usePinChange(address, found, (places) =>
    setFields(toFormFields(addressFields, places)),
  );
  const { districts } = useCascadeAddress(found.places, form);
  const signUp = useAction(startRegistration, {
    onSuccess: (registration) => navigate('Verifynewuserscreen', { data: registration }),
    meta,
  });

  const input = (field: keyof Form) => ({
    value: form[field],
    clean: restrictions[field],
    onChangeText: (text: string) => setField(field, text),
    error: state.errors[field],
  });

  function changePin(typed: string) {
    setFields(toFormFields(addressFields, changesWith(typed)));
    if (isWholePin(typed, INDIA)) Keyboard.dismiss();
  }

  /** The service distinguishes three reasons for a missing district. */
  function districtName() {
    if (district) return district;
    // Several districts have the PIN code, and the user has chosen none of them.
    if (districts.length) return null;
    // The PIN code has a state but no district, or there is no PIN code at all.
    return stateName ? undefined : '';
  }

  function handleRegistration() {
    const refusal = refusalOf(form);
    if (refusal) {
      showToast(refusal, 'error');
      check(registrationRules);
      setRefusals(refusals + 1);
    } else {
      signUp.run({
        ...details,
        pinCode: Number(pin),
        stateName,
        districtName: districtName(),
        password,
        confirmPassword: repetition,
      });
    }
  }

  return (
    <SignInFrame title="Register on kx" link="login" refusals={refusals}>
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
      <PinField
        label="PIN Code*"
        placeholder="Enter your PIN Code"
        pin={pin}
        onChange={changePin}
        places={found}
        error={state.errors.pinCode}
      />
      <TextInput label="State*" placeholder="Auto-filled from Pincode" readOnly value={stateName} />
      {districts.length > 1 ? (
        <ChoiceField
          label="District"
          prompt="(Select district)"
          title="District"
          value={district}
          rows={districts}
          onChoose={(chosen) => setField('district', chosen)}
        />
      ) : (
        <TextInput
          label="District*"
          placeholder="Auto-filled from Pincode"
          readOnly
          value={district}
        />
      )}
      <PrimaryButton
        title="Sign up"
        busy={signUp.busy}
        disabled={found.looking}
        onPress={handleRegistration}
      />
    </SignInFrame>
  );
}

const styles = StyleSheet.create({
  counter: { position: 'absolute', right: 0, fontSize: 14 },
});
