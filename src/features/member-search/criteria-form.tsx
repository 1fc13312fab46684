import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { digits, PIN_LENGTH } from '@/common/input';
import { trimmed } from '@/common/text';
import { AreaFields } from '@/shared-views/areas/area-fields';
import type { Area } from '@/shared-views/areas/records';
import { ritwiks, type PeopleList, type RitwikSuggestion } from '@/shared-views/people/lists';
import { PeoplePicker } from '@/shared-views/people/people-picker';
import { PrimaryButton } from '@/ui/buttons';
import { DateTimePicker } from '@/ui/forms/date-field';
import { TextInput } from '@/ui/forms/text-input';

import type { Criteria } from './records';

const empty = {
  firstName: '',
  middleName: '',
  lastName: '',
  guardian_first_name: '',
  guardian_middle_name: '',
  guardian_last_name: '',
  pinCode: '',
  address: '',
};

const ritwiksWithoutType: PeopleList<RitwikSuggestion> = {
  ...ritwiks,
  describe: (ritwik) => ritwiks.describe({ ...ritwik, pt: undefined }),
};

const noRitwik = { name: '', code: '' };

type Props = { onSearch: (criteria: Criteria) => void; busy: boolean };

/** What a member is searched by. "Clear" empties all but the ritwik, the state and the district. */
export function CriteriaForm({ onSearch, busy }: Props) {
  const [texts, setTexts] = useState(empty);
  const [initiated, setInitiated] = useState<string | null>(null);
  const [ritwik, setRitwik] = useState(noRitwik);
  const [area, setArea] = useState<Area>({});

  function search() {
    Keyboard.dismiss();
    onSearch({
      ...trimmed(texts),
      mship_date: initiated ?? '',
      state_name: area.state,
      district_name: area.district,
      rc: ritwik.code,
    });
  }

  function clear() {
    setTexts(empty);
    setInitiated(null);
  }

  const input = (field: keyof typeof empty) => ({
    value: texts[field],
    onChangeText: (text: string) => setTexts((last) => ({ ...last, [field]: text })),
    onSubmitEditing: search,
    returnKeyType: 'search' as const,
    autoCorrect: false,
  });

  return (
    <View style={styles.form}>
      <TextInput
        label="Member's First name"
        placeholder="Enter first name"
        {...input('firstName')}
      />
      <TextInput
        label="Member's Middle name"
        placeholder="Enter middle name"
        {...input('middleName')}
      />
      <TextInput label="Member's Last name" placeholder="Enter last name" {...input('lastName')} />
      <PeoplePicker
        people={ritwiksWithoutType}
        label="Ritwik’s name"
        placeholder="Enter ritwik name"
        searchPlaceholder="Search ritwik name"
        text={ritwik.name}
        onChangeText={(name) => setRitwik({ name, code: '' })}
        onPick={({ wfn, rc }) => setRitwik({ name: wfn, code: rc })}
        onSubmit={search}
        debounceMs={0}
        narrow={false}
        failure={{ silent: true }}
      />
      <TextInput
        label="Guardian’s first name"
        placeholder="Enter first name"
        {...input('guardian_first_name')}
      />
      <TextInput
        label="Guardian’s middle name"
        placeholder="Enter middle name"
        {...input('guardian_middle_name')}
      />
      <TextInput
        label="Guardian’s last name"
        placeholder="Enter last name"
        {...input('guardian_last_name')}
      />
      <AreaFields
        area={area}
        onChange={setArea}
        texts={{
          noState: '(Select a state)',
          noDistrict: '(Select a district)',
          stateFirst: '(Select state first)',
        }}
      />
      <TextInput
        label="Pincode"
        placeholder="Enter pincode"
        keyboardType="number-pad"
        {...input('pinCode')}
        clean={(text) => digits(text, PIN_LENGTH)}
      />
      <TextInput label="Address" placeholder="Enter address" {...input('address')} />
      <DateTimePicker
        label="Initiation date"
        placeholder="Choose start date"
        value={initiated}
        onChange={setInitiated}
      />
      <View style={styles.buttons}>
        <PrimaryButton outlined title="Clear" onPress={clear} style={styles.button} />
        <PrimaryButton
          title="Search"
          busy={busy}
          disabled={busy}
          onPress={search}
          style={styles.button}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 12 },
  buttons: { flexDirection: 'row', gap: 12, paddingTop: 8 },
  button: { flex: 1 },
});
