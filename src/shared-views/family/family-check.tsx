import { useState, type ReactElement, type ReactNode } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';

import type { Answer } from '@/api/answers';
import { showSuccess } from '@/api/show-success';
import { useLookup } from '@/api/use-lookup';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { PrimaryButton } from '@/ui/buttons';
import { SearchField } from '@/ui/forms/search-field';
import { dismissOnDrag } from '@/ui/keyboard';
import { SkeletonLoader } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';

type Load<Person> = (familyCode: string, signal: AbortSignal) => Promise<Answer<Person[]>>;

/**
 * The state of a `FamilyCheck`: looks up a family by its code. `change` edits the members found.
 */
export function useFamilyCheck<Person>(load: Load<Person>) {
  const [code, setCode] = useState('');
  /** The members found for `code`. The "Check" button is disabled until the code is edited. */
  const [family, setFamily] = useState<Person[]>();
  const { run, drop, busy } = useLookup(load, (answer) => {
    setFamily(answer.data);
    if (answer.message) showSuccess(answer.message);
  });

  return {
    code,
    family,
    busy,
    type: (typed: string) => {
      setCode(typed);
      // The result, or the look-up in flight, is stale: it belongs to the former code.
      drop();
      setFamily(undefined);
    },
    ask: () => {
      Keyboard.dismiss();
      run(code);
    },
    change: (edit: (members: Person[]) => Person[]) => setFamily((now) => now && edit(now)),
  };
}

type Props<Person> = {
  check: ReturnType<typeof useFamilyCheck<Person>>;
  renderMember: (member: Person, index: number) => ReactElement;
  /** Layers of the page. */
  children?: ReactNode;
};

/** A page on which the user types a family code and sees the status of the family's members. */
export function FamilyCheck<Person>({ check, renderMember, children }: Props<Person>) {
  const { code, family, busy } = check;
  const complete = code.length === FAMILY_CODE_LENGTH;
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode={dismissOnDrag}
      contentContainerStyle={styles.page}
    >
      <PrimaryText role="heading" aria-level={2} style={styles.title}>
        {'Family member’s\nupdation status'}
      </PrimaryText>
      <PrimaryText>Check your family’s kx updation status</PrimaryText>
      <SearchField
        label="Family code"
        placeholder="Enter family code"
        keyboardType="number-pad"
        value={code}
        clean={(text) => digits(text, FAMILY_CODE_LENGTH)}
        onChangeText={check.type}
        onSearch={check.ask}
      />
      <PrimaryButton
        title={complete ? 'Check' : 'Enter 12 digit FC'}
        disabled={!complete || family !== undefined}
        busy={busy}
        onPress={check.ask}
      />
      {busy ? <SkeletonLoader type="card" /> : <View>{family?.map(renderMember)}</View>}
      {!busy && !family?.length && (
        <View style={styles.empty}>
          {family && <PrimaryText role="status">No data found</PrimaryText>}
          <PrimaryText style={styles.word}>Search by any Familycode</PrimaryText>
        </View>
      )}
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { padding: 20, paddingBottom: 40, gap: 16 },
  title: { fontFamily: 'Recoleta-Medium', fontSize: 26 },
  empty: { alignItems: 'center', gap: 12, padding: 24 },
  word: { textAlign: 'center' },
});
