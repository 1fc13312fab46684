import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { trimmed } from '@/common/text';
import { showToast } from '@/common/toast';
import { PrimaryButton } from '@/ui/buttons';
import { RadioButton } from '@/ui/forms/radio';
import { TextInput } from '@/ui/forms/text-input';

import type { NameQuery, Names } from './records';

const comparisons: { title: string; sType: NameQuery['sType'] }[] = [
  { title: 'Exact Search', sType: 'EX' },
  { title: 'Starts With Search', sType: 'SW' },
  { title: 'Contains Search', sType: 'CN' },
];

/** A last name alone would match half of the registry. */
function refusalOf({ fName, lName, guardianFirstName, guardianLastName }: Names) {
  if (lName && !fName) return 'Member First Name Cannot be empty';
  if (guardianLastName && !guardianFirstName) return 'Guardian First Name Cannot be empty';
  return null;
}

type Props = {
  onSearch: (query: NameQuery) => void;
  /** Takes the found members away. */
  onClear: () => void;
  busy: boolean;
};

/** Whose name is searched, and how names are compared. */
export function NameForm({ onSearch, onClear, busy }: Props) {
  const [names, setNames] = useState<Names>({});
  const [sType, setSType] = useState<NameQuery['sType']>('EX');

  function search() {
    Keyboard.dismiss();
    const asked = trimmed(names);
    const refusal = refusalOf(asked);
    if (refusal) showToast(refusal, 'error');
    if (refusal || !Object.values(asked).some(Boolean)) onClear();
    else onSearch({ ...asked, sType });
  }

  function clear() {
    setNames({});
    onClear();
  }

  const input = (field: keyof Names) => ({
    value: names[field] ?? '',
    onChangeText: (text: string) => setNames((last) => ({ ...last, [field]: text })),
    onSubmitEditing: search,
    returnKeyType: 'search' as const,
    autoCorrect: false,
  });

  return (
    <View style={styles.form}>
      <TextInput label="Member's First name" placeholder="Enter first name" {...input('fName')} />
      <TextInput
        label="Member's Last name"
        placeholder="Enter last name"
        readOnly={!names.fName}
        {...input('lName')}
      />
      <TextInput
        label="Guardian’s first name"
        placeholder="Enter first name"
        {...input('guardianFirstName')}
      />
      <TextInput
        label="Guardian’s last name"
        placeholder="Enter last name"
        readOnly={!names.guardianFirstName}
        {...input('guardianLastName')}
      />
      <View role="radiogroup" style={styles.comparisons}>
        {comparisons.map((comparison) => (
          <RadioButton
            key={comparison.sType}
            label={comparison.title}
            chosen={comparison.sType === sType}
            onPress={() => setSType(comparison.sType)}
          />
        ))}
      </View>
      <View style={styles.buttons}>
        <PrimaryButton outlined title="Clear" onPress={clear} style={styles.button} />
        <PrimaryButton title="Search" busy={busy} onPress={search} style={styles.button} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 24 },
  comparisons: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 20, rowGap: 4 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
