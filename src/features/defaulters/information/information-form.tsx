import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { Form } from '@/common/form';
import { normalizePhone, phoneDigits, phoneRule } from '@/common/input';
import { AddressBlock } from '@/shared-views/address/address-block';
import { pickAddress, toFormFields, type AddressFields } from '@/shared-views/address/records';
import { placeRules } from '@/shared-views/address/rules';
import { FamilyCodeField } from '@/shared-views/family/family-code-field';
import { OnePageForm } from '@/ui/forms/one-page-form';
import { Switch } from '@/ui/forms/switch';
import { TextInput } from '@/ui/forms/text-input';
import { AlertModal } from '@/ui/layers/alert-modal';
import { PrimaryText } from '@/ui/text';

import { INACTIVE, type DefaulterInfo, type DefaulterInfoVersion } from './records';

export const addressFields = {
  line: 'address',
  landmark: 'landmark',
  pin: 'pincode',
  state: 'state',
  district: 'district',
} as const satisfies AddressFields<DefaulterInfo>;

const rules = [...placeRules(addressFields), phoneRule<DefaulterInfo>('contactNo')];

type Props = {
  form: Form<DefaulterInfo>;
  /** The version that is edited. */
  version: DefaulterInfoVersion | undefined;
  onSubmit: (info: DefaulterInfo) => void;
  busy: boolean;
  /** The versions are being loaded again. */
  renewing: boolean;
};

/** The form for what a worker has learnt about a defaulter. No field is required. */
export function InformationForm({ form, version, onSubmit, busy, renewing }: Props) {
  const { state, setFields } = form;
  const { contactNo, familyCode, memberCode, status } = state.data;
  return (
    <OnePageForm
      form={form}
      rules={rules}
      onSubmit={onSubmit}
      busy={busy}
      renewing={renewing}
      submitTitle={version ? 'Edit Info.' : 'Update Info.'}
    >
      <InactiveSwitch
        status={status}
        onChange={(next) => setFields({ status: next })}
        isFinal={version?.status === INACTIVE}
      />
      <TextInput
        label="Contact Info."
        placeholder="Enter contact number"
        keyboardType="phone-pad"
        value={normalizePhone(contactNo)}
        clean={phoneDigits}
        onChangeText={(text) => setFields({ contactNo: text })}
        error={state.errors.contactNo}
      />
      <FamilyCodeField
        anyone
        tellsAnswer
        label="Updated Family Code:"
        code={familyCode}
        onChange={(code) => setFields({ familyCode: code, memberCode: '' })}
        onLink={({ mem_key }, code) => setFields({ familyCode: code, memberCode: String(mem_key) })}
        linked={memberCode !== ''}
      />
      <PrimaryText role="heading" style={styles.heading}>
        Address Information
      </PrimaryText>
      <AddressBlock
        placesFirst
        anyPlace
        keepsPlaces="always"
        clearedFirst={['state']}
        invalidCharacters="free"
        kind="Permanent"
        address={pickAddress(state.data, addressFields)}
        errors={pickAddress(state.errors, addressFields)}
        onChange={(changes) => setFields(toFormFields(addressFields, changes))}
        texts={{
          pin: 'PIN code*',
          state: 'Select state',
          district: 'District',
          noState: 'Select',
          noDistrict: '(Select a district)',
          stateFirst: '(Select a state first)',
          line: 'Complete Address*',
          landmark: 'Landmark*',
          typePin: 'Enter Permanent PIN code',
          typeLandmark: 'Enter Landmark',
        }}
      />
    </OnePageForm>
  );
}

type SwitchProps = {
  status: string;
  onChange: (status: string) => void;
  /** The version being edited is stored as inactive, which can't be undone. */
  isFinal: boolean;
};

function InactiveSwitch({ status, onChange, isFinal }: SwitchProps) {
  const [asking, setAsking] = useState(false);
  return (
    <View style={styles.line}>
      <PrimaryText aria-hidden>Inactive devotee</PrimaryText>
      <Switch
        label="Inactive devotee"
        value={isFinal || status === INACTIVE}
        disabled={isFinal}
        onChange={(inactive) => (inactive ? setAsking(true) : onChange(''))}
      />
      <AlertModal
        open={asking}
        onClose={() => setAsking(false)}
        title="Are you sure you want to mark this datum as ‘Expired’?"
        confirmTitle="Yes, expired"
        onConfirm={() => {
          onChange(INACTIVE);
          setAsking(false);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  heading: { fontFamily: 'Manrope-SemiBold', marginTop: 8 },
});
