import { useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { MergeCard } from '@/shared-views/members/merge-card';
import { EmptyText } from '@/ui/empty-text';
import { Sheet, SheetList } from '@/ui/layers/sheet';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';

import { fetchMergeHistory } from '../queries';

const labels = {
  serial: 'SL. No',
  familyCode: 'Family Code',
  name: 'Philanthropy Name',
  otherStatus: 'Unknown Status',
};

/** The earlier requests to merge family codes. Their sheet opens by itself with the screen. */
export function useMergeHistory() {
  const [open, setOpen] = useState(true);
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: ['mergeHistory', useId()],
    queryFn: ({ signal }) => fetchMergeHistory(signal),
    meta: { simple: true },
  });

  const sheet = (
    <Sheet open={open} onClose={() => setOpen(false)} title="Merge history" height="80%">
      {isFetching ? (
        <View style={styles.loading}>
          <SkeletonLoader type="card" />
        </View>
      ) : data ? (
        <SheetList
          data={data}
          keyExtractor={({ serialNo }, index) => String(serialNo ?? index)}
          renderItem={({ item }) => <MergeCard merge={item} labels={labels} copied="copied" />}
          ListEmptyComponent={<EmptyText />}
        />
      ) : (
        <Retry failure={failureText(error)} onPress={refetch} />
      )}
    </Sheet>
  );
  return {
    open: () => {
      setOpen(true);
      refetch();
    },
    sheet,
  };
}

const styles = StyleSheet.create({
  loading: { paddingHorizontal: 20 },
});
