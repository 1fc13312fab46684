import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { failureText } from '@/api/failures';
import { useApplied } from '@/api/use-applied';
import { navigate } from '@/common/navigation';
import { BlankPage } from '@/ui/blank-page';
import { EmptyText } from '@/ui/empty-text';
import { SearchField } from '@/ui/forms/search-field';
import { useTypedSearch } from '@/ui/forms/use-typed-search';
import { HeaderComponent } from '@/ui/headers';
import { Use_Icons } from '@/ui/icons/menu-icons';
import { Retry } from '@/ui/retry';
import { PrimaryView } from '@/ui/screen';

import { useLoadRecord, useSerialSearch } from './queries';
import { RenderMemUpdate } from './result-card';

/** Another feature may send a serial number to be searched at once. */
type Props = { route?: { params?: { upDateKey?: string | number } } };

/** Finds a member by serial number. */
export function SearchResultScreen({ route }: Props) {
  const given = route?.params?.upDateKey;
  const { UpdateblankWall } = Use_Icons;
  const { applied, apply, clear } = useApplied<string | number>();
  const search = useSerialSearch(applied, { simple: applied?.query === given });
  const { data: found, error, isLoading, refetch } = search;
  const [opened, setOpened] = useState<string>();
  const record = useLoadRecord((memberData) => {
    setOpened(String(memberData.memberKey));
    navigate('UpdateStepper', { memberData });
  });
  const { text, type, unchanged, field } = useTypedSearch({
    inForce: applied ? String(applied.query) : undefined,
    answered: found !== undefined && applied?.query !== '',
    busy: isLoading,
    onSearch: (serial) => {
      record.drop();
      apply(serial);
    },
    onClear: clear,
  });

  // On focus the result may be stale, as the record may have been corrected since.
  const startAfresh = useEffectEvent(() => {
    if (given === undefined) return clear();
    type(String(given));
    apply(given);
  });
  // On blur, drop the look-up in flight: its record must not open over the next screen.
  const dropRecord = useEffectEvent(() => record.drop());
  const navigation = useNavigation();
  useEffect(() => navigation.addListener('focus', () => startAfresh()), [navigation]);
  useEffect(() => navigation.addListener('blur', () => dropRecord()), [navigation]);

  return (
    <PrimaryView>
      <HeaderComponent title="Update">
        <SearchField
          placeholder="Enter serial number"
          keyboardType="number-pad"
          // Once a member was opened, the first digit typed replaces his number.
          selectTextOnFocus={text === opened}
          {...field}
        />
      </HeaderComponent>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        {error ? (
          <Retry failure={failureText(error)} onPress={refetch} />
        ) : found?.length ? (
          found.map((member) => (
            <RenderMemUpdate
              key={member.memberKey}
              member={member}
              onUpdate={record.load}
              loading={member.memberKey === record.loading}
            />
          ))
        ) : found && unchanged ? (
          <EmptyText>No details found</EmptyText>
        ) : (
          <BlankPage picture={<UpdateblankWall />}>Search member to update</BlankPage>
        )}
      </ScrollView>
    </PrimaryView>
  );
}

const styles = StyleSheet.create({ page: { flexGrow: 1, padding: 20 } });
