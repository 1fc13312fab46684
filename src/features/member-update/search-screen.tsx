import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';

import { clearingCross, TextInput } from '@/ui/forms/text-input';
import { HeaderComponent } from '@/ui/headers';
import { Use_Icons } from '@/ui/icons/menu-icons';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

import { useSerialSearch } from './queries';
import type { MemberSearchResult } from './records';
import { RenderMemUpdate } from './result-card';

/** Another feature may send a serial number to be searched at once. */
type Props = { route?: { params?: { upDateKey?: string | number } } };

/** Finds a member by serial number. */
export function SearchResultScreen({ route }: Props) {
  const given = route?.params?.upDateKey;
  const [serial, setSerial] = useState('');
  const [found, setFound] = useState<MemberSearchResult[]>();
  /** The mark in the field clears what was searched for; once that is emptied, it searches again. */
  const [clears, setClears] = useState(false);
  const { run, drop, busy } = useSerialSearch((answer, searched) => {
    setFound(answer);
    setClears(searched !== '');
  });

  // What was found may have been corrected since.
  const startAfresh = useEffectEvent(() => {
    setFound(undefined);
    setClears(false);
    if (given === undefined) return;
    setSerial(String(given));
    run(given, { simple: true });
  });
  const navigation = useNavigation();
  useEffect(() => navigation.addListener('focus', () => startAfresh()), [navigation]);

  function type(text: string) {
    setSerial(text);
    if (!text) setClears(false);
  }

  function search() {
    Keyboard.dismiss();
    run(serial);
  }

  function clear() {
    drop();
    type('');
    setFound(undefined);
  }

  return (
    <PrimaryView>
      <HeaderComponent title="Update">
        <TextInput
          placeholder="Enter serial number"
          keyboardType="number-pad"
          returnKeyType="search"
          value={serial}
          onChangeText={type}
          onSubmitEditing={search}
          busy={busy}
          icon={
            clears
              ? { ...clearingCross, label: 'Clear search', onPress: clear }
              : { name: 'search', type: 'Ionicons', label: 'Search', onPress: search }
          }
        />
      </HeaderComponent>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <Results found={found} />
      </ScrollView>
    </PrimaryView>
  );
}

function Results({ found }: { found: MemberSearchResult[] | undefined }) {
  const { UpdateblankWall } = Use_Icons;
  if (!found) {
    return (
      <View style={styles.blank}>
        <UpdateblankWall />
        <PrimaryText>Search member to update</PrimaryText>
      </View>
    );
  }
  if (!found.length) return <PrimaryText style={styles.nothing}>No details found</PrimaryText>;
  return found.map((member) => <RenderMemUpdate key={member.memberKey} member={member} />);
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, padding: 20 },
  blank: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24 },
  nothing: { textAlign: 'center', padding: 24 },
});
