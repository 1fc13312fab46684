import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { useApplied } from '@/api/use-applied';
import { navigate } from '@/common/navigation';
import { EmptyText } from '@/ui/empty-text';
import { SearchField } from '@/ui/forms/search-field';
import { HeaderComponent } from '@/ui/headers';
import { Use_Icons } from '@/ui/icons/menu-icons';
import { Retry } from '@/ui/retry';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

import { useSerialSearch, useUpdateRecord } from './queries';
import { RenderMemUpdate } from './result-card';

/** Another feature may send a serial number to be searched at once. */
type Props = { route?: { params?: { upDateKey?: string | number } } };

/** Finds a member by serial number. */
export function SearchResultScreen({ route }: Props) {
  const given = route?.params?.upDateKey;
  const [serial, setSerial] = useState('');
  const { applied, apply, clear } = useApplied<string | number>();
  /** The search that stood when the field was last emptied: its cross goes. */
  const [abandoned, setAbandoned] = useState<typeof applied>(null);
  const { data: found, error, isLoading, refetch } = useSerialSearch(applied);
  const record = useUpdateRecord((memberData) => navigate('UpdateStepper', { memberData }));

  // What was found may have been corrected since.
  const startAfresh = useEffectEvent(() => {
    if (given === undefined) return clear();
    setSerial(String(given));
    apply(given);
  });
  // A record that comes late must not open over what the user went on to.
  const dropRecord = useEffectEvent(() => record.drop());
  const navigation = useNavigation();
  useEffect(() => navigation.addListener('focus', () => startAfresh()), [navigation]);
  useEffect(() => navigation.addListener('blur', () => dropRecord()), [navigation]);

  function type(text: string) {
    setSerial(text);
    if (!text) setAbandoned(applied);
  }

  function search() {
    Keyboard.dismiss();
    record.drop();
    apply(serial);
  }

  return (
    <PrimaryView>
      <HeaderComponent title="Update">
        <SearchField
          placeholder="Enter serial number"
          keyboardType="number-pad"
          value={serial}
          onChangeText={type}
          onSearch={search}
          onClear={() => {
            type('');
            clear();
          }}
          searched={found !== undefined && applied !== abandoned && applied?.query !== ''}
          busy={isLoading}
        />
      </HeaderComponent>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        {error ? (
          <Retry failure={failureText(error)} onPress={refetch} />
        ) : found ? (
          found.map((member) => (
            <RenderMemUpdate
              key={member.memberKey}
              member={member}
              onUpdate={record.load}
              loading={member.memberKey === record.loading}
            />
          ))
        ) : (
          <NothingYet />
        )}
        {found?.length === 0 && <EmptyText>No details found</EmptyText>}
      </ScrollView>
    </PrimaryView>
  );
}

function NothingYet() {
  const { UpdateblankWall } = Use_Icons;
  return (
    <View style={styles.blank}>
      <UpdateblankWall />
      <PrimaryText>Search member to update</PrimaryText>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, padding: 20 },
  blank: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24 },
});
