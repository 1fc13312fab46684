import { useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { useScheme, useThemeColors } from '@/common/theme';
import { RecordCard } from '@/shared-views/cards/record-card';
import { BlankPage } from '@/ui/blank-page';
import { SearchField } from '@/ui/forms/search-field';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { PrimaryView } from '@/ui/screen';

import { fetchMergeable } from '../queries';
import { useSearchLookup } from '../use-search-lookup';
import { memberRows, type Mergeable } from './member-rows';
import { MergeRequestSheet } from './merge-request';
import { useMergeHistory } from './use-merge-history';

/** Finds a serial number and asks to merge further family codes of the same person into it. */
export function MergeFC() {
  const history = useMergeHistory();
  const search = useSearchLookup(fetchMergeable, {
    keeps: { whenEmptied: true, afterFailure: true },
    failure: { simple: true },
  });
  const [merging, setMerging] = useState(false);
  const shown = search.found;

  /** A search for another member is in flight. */
  const awaitsNext = ![undefined, shown?.search.text].includes(search.awaited);

  /** Refetches the member's requests. */
  function refresh() {
    if (!awaitsNext) search.reload();
  }

  return (
    <PrimaryView>
      <HeaderComponent
        title="Merge FCs"
        icons={[{ label: 'Merge history', path: AppImages.MergeFC, onPress: history.open }]}
      >
        <SearchField
          placeholder="Enter serial number"
          keyboardType="number-pad"
          {...search.field}
        />
      </HeaderComponent>
      {shown ? (
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
          <MemberCard {...shown.result} awaitsNext={awaitsNext} onMerge={() => setMerging(true)} />
        </ScrollView>
      ) : (
        <BlankPage picture={<MergePicture />}>Search a serial number you wish to merge</BlankPage>
      )}
      {shown && (
        <MergeRequestSheet
          key={shown.search.text}
          {...shown.result}
          open={merging}
          onClose={() => setMerging(false)}
          onChanged={refresh}
        />
      )}
      {history.sheet}
    </PrimaryView>
  );
}

type CardProps = Pick<Mergeable, 'member'> & {
  /** Another member is being looked up, so no merge can be started for this one. */
  awaitsNext: boolean;
  onMerge: () => void;
};

const MemberCard = ({ member, awaitsNext, onMerge }: CardProps) => (
  <RecordCard
    empty="--"
    rows={memberRows(member, 'card')}
    actions={[{ title: 'Start Merging', filled: true, busy: awaitsNext, onPress: onMerge }]}
  />
);

function MergePicture() {
  const { secondaryView } = useThemeColors();
  const picture = useScheme() === 'dark' ? AppImages.mergeFcdark : AppImages.mergeFcLight;
  return (
    <View style={[styles.plate, { backgroundColor: secondaryView }]}>
      <Image aria-hidden source={picture} style={styles.picture} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { padding: 20 },
  plate: {
    width: 96,
    height: 96,
    borderRadius: 48,
    alignItems: 'center',
    justifyContent: 'center',
  },
  picture: { width: 40, height: 40 },
});
