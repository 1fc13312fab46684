import { useQuery } from '@tanstack/react-query';
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { EmptyText } from '@/ui/empty-text';
import { Sheet, SheetList } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';

import { FCdetailsRender } from '../members/family-status-card';
import type { FamilyUpdateStatus } from '../members/records';
import { fetchFamilyUpdateStatus } from './fetch-family-update-status';

/**
 * Shows who belongs to a family and whose record is up to date: give `show` to a card's family
 * code, and draw `sheet` in the screen.
 */
export function useFamilySheet() {
  const { applied: family, open, show, close } = useModalState<string | number>();
  const members = useQuery({
    queryKey: ['family', useId(), family],
    queryFn: async ({ signal }) =>
      (await fetchFamilyUpdateStatus(String(family!.query), signal)) ?? [],
    enabled: family !== null,
  });

  const sheet = (
    <Sheet open={open} onClose={close} title="Family code details" height="90%">
      <Members {...members} />
    </Sheet>
  );
  return { show, sheet };
}

type Props = Pick<
  ReturnType<typeof useQuery<FamilyUpdateStatus[]>>,
  'data' | 'error' | 'isFetching' | 'refetch'
>;

function Members({ data, error, isFetching, refetch }: Props) {
  if (isFetching) {
    return (
      <View style={styles.loading}>
        <SkeletonLoader type="card" />
      </View>
    );
  }
  if (error) return <Retry failure={failureText(error)} onPress={refetch} />;
  return (
    <SheetList
      data={data}
      keyExtractor={(_, index) => String(index)}
      renderItem={({ item }) => <FCdetailsRender person={item} />}
      ListEmptyComponent={<EmptyText />}
    />
  );
}

const styles = StyleSheet.create({
  loading: { paddingHorizontal: 20 },
});
