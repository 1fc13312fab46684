import { useIsFocused } from '@react-navigation/native';
import { ScrollView, StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { useAfterWrites } from '@/api/use-after-writes';
import { useLookup } from '@/api/use-lookup';
import { goBack, navigate, type ScreenProps } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { useThemeColors } from '@/common/theme';
import { showRefusal } from '@/common/toast';
import { useSession } from '@/session/context';
import { RecordCard } from '@/shared-views/cards/record-card';
import { ButtonOpacity } from '@/ui/buttons';
import { EmptyText } from '@/ui/empty-text';
import { CustomHeader } from '@/ui/headers';
import { Retry } from '@/ui/retry';
import { PrimaryView } from '@/ui/screen';
import { SkeletonCards } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';

import type { Draft } from './kx-entry/records';
import { draftRefusal, useDrafts } from './queries';

/** The paper forms that have their serial number, but not their pages; and the way to a new one. */
export function DraftsScreen({ route }: ScreenProps<'draftOblate'>) {
  const { getPermissions, refreshDate } = useSession();
  const { titleText } = useThemeColors();
  const inFront = useIsFocused();
  const begins = getPermissions('Oblate Register', 0).includes(
    PermissionsMapper.CAN_ADD_OBLATE_OFFLINE,
  );
  const drafts = useDrafts(inFront, route.params?.draftId?.sn);
  // A form that was left while its serial number was on its way is a draft by now.
  useAfterWrites(() => void drafts.refetch({ cancelRefetch: false }));

  const entry = useLookup(
    (_: null, signal) => draftRefusal(refreshDate, signal),
    (refusal) => {
      if (refusal) showRefusal(refusal);
      // A race: the user may have opened a draft while the check was in flight.
      else if (inFront) navigate('addOblate', { mode: 'offline' });
    },
  );

  return (
    <PrimaryView>
      <CustomHeader title="Prev. requests" onBack={() => goBack()} />
      <ScrollView contentContainerStyle={styles.page}>
        <View style={styles.heading}>
          <PrimaryText role="heading" aria-level={2} style={[styles.title, { color: titleText }]}>
            My drafts
          </PrimaryText>
          {begins && (
            <ButtonOpacity
              label="+ New entry"
              disabled={entry.busy}
              onPress={() => entry.run(null, { silent: true })}
              style={styles.link}
            />
          )}
        </View>
        <Drafts {...drafts} />
      </ScrollView>
    </PrimaryView>
  );
}

type Props = Pick<
  ReturnType<typeof useDrafts>,
  'data' | 'isFetching' | 'isError' | 'error' | 'refetch'
>;

function Drafts({ data, isFetching, isError, error, refetch }: Props) {
  if (isFetching) return <SkeletonCards height={90} />;
  if (isError && !data) return <Retry failure={failureText(error)} onPress={refetch} />;
  if (!data?.length) return <EmptyText />;
  return data.map((draft) => <DraftCard key={draft.SLNo} draft={draft} />);
}

function DraftCard({ draft }: { draft: Draft }) {
  const open = () => navigate('addOblate', { mode: 'offline', draftId: draft });
  return (
    <RecordCard
      bar={{
        title: `Draft : ${draft.devoteeFirstName ?? ''}`,
        icon: { name: 'chevron-right', type: 'MaterialIcons' },
        onPress: open,
      }}
      onPress={open}
      rows={[{ value: [draft.SLNo, draft.guardianFirstName].filter(Boolean).join(' | ') }]}
    />
  );
}

const styles = StyleSheet.create({
  page: { padding: 20 },
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginBottom: 12,
  },
  title: { fontFamily: 'Recoleta-Medium', fontSize: 20 },
  link: { minHeight: 44, justifyContent: 'center' },
});
