import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { useThemeColors } from '@/common/theme';
import { CardActions } from '@/shared-views/cards/card-actions';
import { CardRows } from '@/shared-views/cards/card-rows';
import { Section, type CardRow } from '@/shared-views/cards/record-card';
import { StatusMark } from '@/shared-views/cards/status-mark';
import { mergeStatus } from '@/shared-views/members/merge-status';
import { EmptyText } from '@/ui/empty-text';
import { SecondaryInput } from '@/ui/forms/field';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';
import { Pressable } from '@/ui/pressable';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';

import type { Code } from '../records';

type Earlier = {
  code?: Code;
  status?: Code;
  /** What is known of the earlier request, besides its status. */
  rows: CardRow[];
};

type Props = {
  prompt: string;
  /** The code that the member has so far. */
  primary: { label: string; value?: Code };
  /** The earlier requests. Nothing can be added until they are loaded. */
  history: { isFetching: boolean; error: unknown; refetch: () => void };
  /** The codes in the request, absent until the history is loaded. Added ones can be removed. */
  parts?: { key: string; rows: CardRow[]; onRemove?: () => void }[];
  partTitle: string;
  addTitle: string;
  onAdd: () => void;
  earlier: Earlier[];
  earlierHead: string;
  earlierTitle: string;
  /** The search sheet, and the question that may follow. */
  children: ReactNode;
};

/** A step in which the worker lists the other codes of a member. */
export function DuplicatesStep(props: Props) {
  const { prompt, primary, history, parts, partTitle, addTitle, onAdd } = props;
  const { earlier, earlierHead, earlierTitle, children } = props;
  useBlockSubmit(!parts && history.isFetching);
  return (
    <>
      <PrimaryText>{prompt}</PrimaryText>
      <SecondaryInput
        fixed
        label={primary.label}
        value={primary.value ? String(primary.value) : '--'}
      />
      {parts?.map(({ key, rows, onRemove }, index) => (
        <Section key={key} title={`${partTitle}${index}*`} rows={rows} empty="---">
          <CardActions
            actions={[
              {
                title: 'Remove data',
                critical: true,
                disabled: !onRemove,
                onPress: () => onRemove?.(),
              },
            ]}
          />
        </Section>
      ))}
      {parts ? (
        <>
          <CardActions
            actions={[
              { title: addTitle, icon: { name: 'add', type: 'MaterialIcons' }, onPress: onAdd },
            ]}
          />
          <EarlierRequests rows={earlier} head={earlierHead} title={earlierTitle} />
        </>
      ) : history.isFetching ? (
        <SkeletonLoader type="card" cards={1} />
      ) : (
        <Retry failure={failureText(history.error)} onPress={history.refetch} />
      )}
      {children}
    </>
  );
}

type EarlierProps = { rows: Earlier[]; head: string; title: string };

function EarlierRequests({ rows, head, title }: EarlierProps) {
  const { secondaryText } = useThemeColors();
  const { subject: shown, open, show, close } = useModalState<Earlier>();
  return (
    <Section title="Previously added">
      <View style={styles.line}>
        <PrimaryText style={{ color: secondaryText }}>{head}</PrimaryText>
        <PrimaryText style={{ color: secondaryText }}>Status</PrimaryText>
      </View>
      {rows.map((row, index) => (
        <EarlierLine key={index} row={row} onPress={() => show(row)} />
      ))}
      {rows.length === 0 && <EmptyText />}
      <Sheet open={open} onClose={close} title={title} height="45%">
        <SheetScroll>
          {shown && (
            <CardRows
              empty="---"
              rows={[...shown.rows, { label: 'Merged status', ...statusLine(shown.status) }]}
            />
          )}
        </SheetScroll>
      </Sheet>
    </Section>
  );
}

function statusLine(status?: Code) {
  const { outcome } = mergeStatus(status);
  return { value: outcome, mark: outcome === 'Merged' ? 'check' : 'alert' } as const;
}

type LineProps = { row: Earlier; onPress: () => void };

function EarlierLine({ row: { code, status }, onPress }: LineProps) {
  const { buttonBackground } = useThemeColors();
  const { value, mark } = statusLine(status);
  return (
    <Pressable
      role="button"
      aria-label={`${code}, ${value}`}
      onPress={onPress}
      style={[styles.line, styles.pressable]}
    >
      <PrimaryText style={[styles.code, { color: buttonBackground }]}>{code}</PrimaryText>
      <View style={styles.status}>
        <StatusMark mark={mark} />
        <PrimaryText>{value}</PrimaryText>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  pressable: { minHeight: 44 },
  code: { fontFamily: 'Manrope-SemiBold' },
  status: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
