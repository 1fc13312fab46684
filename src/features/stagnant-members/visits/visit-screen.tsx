import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useApplied } from '@/api/use-applied';
import { goBack, type ScreenProps } from '@/common/navigation';
import { SegmentedTextToggle } from '@/ui/forms/segmented-toggle';
import { CustomHeader } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { SuccessSheet } from '@/ui/layers/success';
import { PrimaryView } from '@/ui/screen';

import { VerifyFamilyCode } from './family-code-check';
import { useVisitHistory } from './queries';
import { subjectOf, type VisitStart } from './records';
import { VisitSheet } from './visit-form';
import { VisitHistory } from './visit-history';

const NEW = 'Add details';
const HISTORY = 'Visit history';

/** The visits to a member. A worker records one, and may edit it later. */
export function GlobalVisitScreen({ route }: ScreenProps<'visitscreen'>) {
  const { member, permissions } = route.params;
  const wasVisited = Boolean(member.visit_count);
  const [tab, setTab] = useState(wasVisited ? HISTORY : NEW);
  const { applied, apply: loadHistory } = useApplied(wasVisited ? member : null);
  const history = useVisitHistory(applied);
  const [start, setStart] = useState<VisitStart>({});
  const [open, setOpen] = useState<'form' | 'success'>();
  // A worker who has visited the member can only edit that visit.
  const showsHistory = tab === HISTORY || history.own !== undefined;

  function choose(label: string) {
    setTab(label);
    if (label !== HISTORY) return;
    if (history.answered) history.renew();
    else loadHistory(member);
  }

  function begin(visit: VisitStart) {
    setStart(visit);
    setOpen('form');
  }

  function finish() {
    choose(HISTORY);
    setOpen('success');
  }

  return (
    <PrimaryView>
      <CustomHeader
        title={`Visit - ${member.dikshyarthi_name ?? '--'}`}
        icons={[{ label: 'Close', path: AppImages.Close, onPress: () => goBack() }]}
      >
        {!history.own && (
          <View style={styles.tabs}>
            <SegmentedTextToggle labels={[NEW, HISTORY]} value={tab} onToggle={choose} />
          </View>
        )}
      </CustomHeader>
      {showsHistory ? (
        <VisitHistory
          member={member}
          list={history}
          rights={permissions}
          onEdit={(record) => {
            begin({ record });
            // The visit in the list may be stale.
            history.renew();
          }}
        />
      ) : (
        <VerifyFamilyCode member={member} onVisit={begin} />
      )}
      <VisitSheet
        member={member}
        start={start}
        own={history.own}
        renewing={history.renewing}
        open={open === 'form'}
        onClose={() => setOpen(undefined)}
        onSent={finish}
      />
      <SuccessSheet
        about={subjectOf(member)}
        open={open === 'success'}
        onClose={() => setOpen(undefined)}
        title={
          start.record
            ? 'The Info has re-submitted successfully!'
            : 'The Info has submmited successfully!'
        }
        subtitle="You can now track stag-list under stagnant-data"
        button={{ title: 'Done', onPress: () => setOpen(undefined) }}
      />
    </PrimaryView>
  );
}

const styles = StyleSheet.create({ tabs: { alignSelf: 'center' } });
