import { useQuery } from '@tanstack/react-query';
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureText } from '@/api/failures';
import { useThemeColors } from '@/common/theme';
import { CardRows } from '@/shared-views/cards/card-rows';
import { PrimaryButton } from '@/ui/buttons';
import { EmptyText } from '@/ui/empty-text';
import { Dialog } from '@/ui/layers/dialog';
import { useModalState } from '@/ui/layers/use-modal-state';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';

import type { Family } from './records';

type Load = (familyCode: string, signal: AbortSignal) => Promise<Family>;

/**
 * Shows who belongs to a family: call `show` with its code, and draw `dialog` in the screen. A
 * `brief` dialog has one line for each member, and a tap outside doesn't close it.
 */
export function useFamilyDialog(
  titleOf: (familyCode: string) => string,
  load: Load,
  brief = false,
) {
  const { applied: asked, open, show, close } = useModalState<string>();
  const family = useQuery({
    queryKey: ['family members', useId(), asked],
    queryFn: ({ signal }) => load(asked!.query, signal),
    enabled: asked !== null,
  });

  const dialog = asked && (
    <Dialog
      open={open}
      onClose={close}
      title={titleOf(asked.query)}
      backdropCloses={!brief}
      footer={<PrimaryButton title="Close" onPress={close} />}
    >
      {family.isFetching && <SkeletonLoader type="card" cards={2} />}
      {family.error && !family.isFetching && (
        <Retry failure={failureText(family.error)} onPress={family.refetch} />
      )}
      {family.data && !family.isFetching && <Members {...family.data} brief={brief} />}
    </Dialog>
  );
  return { show, dialog };
}

function Members({ address, members, brief }: Family & { brief: boolean }) {
  const { borderColor } = useThemeColors();
  if (!members.length) return <EmptyText />;
  if (brief) {
    return members.map(({ name, lastOffering }, index) => (
      <PrimaryText key={index}>{`• ${name}${lastOffering ? `(${lastOffering})` : ''}`}</PrimaryText>
    ));
  }
  return (
    <>
      {address ? <PrimaryText>{`Address : ${address}`}</PrimaryText> : null}
      {members.map(({ name, lastOffering }, index) => (
        <View key={index} style={[styles.member, { borderColor }]}>
          <CardRows
            empty="--"
            rows={[
              { label: 'Member Name', value: name, title: true },
              { label: 'Last Istabhriti date', value: lastOffering },
            ]}
          />
        </View>
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  member: { borderTopWidth: 1, paddingTop: 12, gap: 12 },
});
