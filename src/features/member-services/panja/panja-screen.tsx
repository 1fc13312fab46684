import { StyleSheet, View } from 'react-native';

import { useLookup } from '@/api/use-lookup';
import { PermissionsMapper } from '@/common/permission-names';
import { useThemeColors } from '@/common/theme';
import { extractConfigArrays } from '@/session/config-values';
import { useSession } from '@/session/context';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PrimaryButton } from '@/ui/buttons';
import { HeaderComponent } from '@/ui/headers';
import { Icon } from '@/ui/icons/icon';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

import { fetchRenewal, usePanjas } from './queries';
import type { PanjaCard } from './records';
import { yyyymmToMonthYear, type ReceiveSlotEntry, type RenewalStatusRow } from './renewal';
import { StatusList } from './status-list';

/** The worker's panjas, and how far the renewal of one that is due has come. */
export function PanjaStatus() {
  const list = usePanjas();
  const { check, checking, sheet } = useRenewalSheet();
  return (
    <PrimaryView>
      <HeaderComponent title="Panja Details" />
      <PagedList
        list={list}
        rowHeight={220}
        keyOf={(_, index) => String(index)}
        renderItem={({ item }) => (
          <RecordCard
            stacked
            rows={[
              { label: 'Panja type', value: item.workerType },
              { label: 'Family code', value: item.familyCode },
              { label: 'Last panja renewal date', value: item.lastPanjaRenew, empty: '--' },
              { label: 'Panja date', value: item.panjaDate, empty: '--' },
              {
                label: 'Next Panja renewal due on',
                value: item.panjaRenewDewOn && yyyymmToMonthYear(item.panjaRenewDewOn),
                empty: '--',
              },
            ]}
          >
            {item.pendingPanjaRenewal && (
              <RenewalDue checking={checking} onCheck={() => check(item)} />
            )}
          </RecordCard>
        )}
      />
      {sheet}
    </PrimaryView>
  );
}

type DueProps = { checking: boolean; onCheck: () => void };

function RenewalDue({ checking, onCheck }: DueProps) {
  const { secondaryBackground, modalButton, titleText } = useThemeColors();
  return (
    <View style={[styles.due, { backgroundColor: secondaryBackground }]}>
      <View style={styles.heading}>
        <Icon name="exclamation-triangle" type="FontAwesome" size={18} color={modalButton} />
        <PrimaryText style={[styles.title, { color: titleText }]}>Your renewal is due!</PrimaryText>
      </View>
      <PrimaryButton title="Check status" busy={checking} disabled={checking} onPress={onCheck} />
    </View>
  );
}

type Renewal = { rows: RenewalStatusRow[]; workerType: string };

/** Asks how far a renewal has come, and shows it in a sheet. */
function useRenewalSheet() {
  const { refreshDate } = useSession();
  const slots = extractConfigArrays<ReceiveSlotEntry[]>(
    refreshDate,
    PermissionsMapper.PANJA_SLOT_TIME,
  );
  const { subject: renewal, open, show, close } = useModalState<Renewal>();
  const { run, busy } = useLookup(fetchRenewal, (rows, { workerType = '' }: PanjaCard) =>
    show({ rows, workerType }),
  );

  const sheet = (
    <Sheet open={open} onClose={close} title="Renewal status" height="70%">
      <SheetScroll>
        {renewal && <StatusList {...renewal} slots={Array.isArray(slots) ? slots : []} />}
      </SheetScroll>
    </Sheet>
  );
  return { check: run, checking: busy, sheet };
}

const styles = StyleSheet.create({
  due: { borderRadius: 8, padding: 12, gap: 12 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { fontFamily: 'Manrope-SemiBold' },
});
