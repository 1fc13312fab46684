import { useIsFocused } from '@react-navigation/native';
import { ScrollView, StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { useLookup } from '@/api/use-lookup';
import { useRefreshOnFocus } from '@/api/use-refresh-on-focus';
import { goBack, navigate, type ScreenProps } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { useThemeColors } from '@/common/theme';
import { showError } from '@/common/toast';
import { useSession } from '@/session/context';
import { RecordCard } from '@/shared-views/cards/record-card';
import { ButtonOpacity } from '@/ui/buttons';
import { EmptyText } from '@/ui/empty-text';
import { Retry } from '@/ui/retry';
import { PrimaryView } from '@/ui/screen';
import { SkeletonCards } from '@/ui/skeleton';
import { PrimaryText, TITLE_GROWTH } from '@/ui/text';

import type { Draft } from './kx-entry/records';
import { draftRefusal, useDrafts } from './queries';

const BACK_WIDTH = 72;

/** Lists the paper forms that have a serial number but no pages yet, and leads to a new entry. */
export function DraftsScreen({ route }: ScreenProps<'draftOblate'>) {
  const { getPermissions, refreshDate } = useSession();
  const { titleText } = useThemeColors();
  const inFront = useIsFocused();
  const begins = getPermissions('Oblate Register', 0).includes(
    PermissionsMapper.CAN_ADD_OBLATE_OFFLINE,
  );
  const drafts = useDrafts(inFront, route.params?.draftId?.sn);
  // If the user left a form while its serial number was being requested, it is a draft by now.
  useRefreshOnFocus(() => void drafts.refetch({ cancelRefetch: false }));

  const entry = useLookup(
    (_: null, signal) => draftRefusal(refreshDate, signal),
    (refusal) => {
      if (refusal) showError(refusal);
      // A race: the user may have opened a draft while the check was in flight.
      else if (inFront) navigate('addOblate', { mode: 'offline' });
    },
  );

  return (
    <PrimaryView>
      <TopBar />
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

/** Unlike other headers, this one has a back button with a text. */
function TopBar() {
  const { borderColor } = useThemeColors();
  return (
    <View style={[styles.bar, { borderColor }]}>
      <ButtonOpacity
        label="← Back"
        aria-label="Back"
        onPress={() => goBack()}
        style={[styles.link, styles.back]}
      />
      <PrimaryText
        role="heading"
        aria-level={1}
        maxFontSizeMultiplier={TITLE_GROWTH}
        style={[styles.title, styles.centred]}
      >
        Prev. requests
      </PrimaryText>
      <View style={styles.counterpart} />
    </View>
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
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderBottomWidth: 1,
    paddingHorizontal: 20,
    paddingVertical: 12,
  },
  // With a large font the button grows, and the title moves off the centre.
  back: { minWidth: BACK_WIDTH, alignItems: 'flex-start' },
  centred: { flex: 1, textAlign: 'center' },
  counterpart: { width: BACK_WIDTH },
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
