import { FlatList } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import type { PagedRows } from '@/api/use-paged-list';
import { AuthProvider } from '@/session/context';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';

type Member = { serial: number; name: string; district: string; address: string };

const members: Member[] = Array.from({ length: 5000 }, (_, index) => ({
  serial: 100_000 + index,
  name: `Member Number ${index}`,
  district: index % 2 ? 'NADIA' : 'KAMRUP',
  address: `${index}, STATION ROAD, NEAR THE OLD POST OFFICE`,
}));

const still = { loading: false, loadingMore: false, refreshing: false, answered: true };
const doNothing = () => {};
const list = {
  ...still,
  rows: members,
  failure: null,
  refresh: doNothing,
  loadMore: doNothing,
  retry: doNothing,
} as unknown as PagedRows<Member>;

const keyOf = ({ serial }: Member) => String(serial);

const MemberCard = ({ item }: { item: Member }) => (
  <RecordCard
    rows={[
      { label: 'SL. No', value: item.serial, copy: true },
      { label: 'Status', value: 'FW Pending' },
      { label: 'District', value: item.district },
      { label: 'Name', value: item.name },
      { label: 'Guardian', value: 'Haripada Das' },
      { label: 'Initiation date', value: '5 Mar 1998' },
      { label: 'Ritwik', value: 'Dilip Chandra Bhattacharya' },
      { label: 'Address', value: item.address },
    ]}
    actions={[{ title: 'More details', onPress: doNothing }]}
  />
);

const renderItem = ({ item }: { item: Member }) => <MemberCard item={item} />;

/** Replaces the app in the measured build: one list of 5,000 members, ours or React Native's. */
export function Start() {
  const ours = window.location.hash === '#ours';
  return (
    <SafeAreaProvider>
      <AuthProvider>
        <PrimaryView>
          {ours ? (
            <PagedList list={list} renderItem={renderItem} keyOf={keyOf} refreshable={false} />
          ) : (
            <FlatList data={members} renderItem={renderItem} keyExtractor={keyOf} />
          )}
        </PrimaryView>
      </AuthProvider>
    </SafeAreaProvider>
  );
}
