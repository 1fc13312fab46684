import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { CardAction } from '@/shared-views/cards/record-card';
import { PrimaryButton } from '@/ui/buttons';
import { Sheet } from '@/ui/layers/sheet';

type Props = { open: boolean; onClose: () => void; actions: CardAction[] };

/** The actions for which a card had no room. What they open comes once the sheet is gone. */
export function MoreActions({ open, onClose, actions }: Props) {
  const [chosen, setChosen] = useState<CardAction>();
  return (
    <Sheet
      open={open}
      onClose={onClose}
      onClosed={() => {
        chosen?.onPress();
        setChosen(undefined);
      }}
      title="More Actions"
      height="52%"
    >
      <View style={styles.actions}>
        {actions.map((action) => (
          <PrimaryButton
            key={action.title}
            outlined
            title={action.title}
            critical={action.critical}
            disabled={action.disabled}
            onPress={() => {
              setChosen(action);
              onClose();
            }}
          />
        ))}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({ actions: { gap: 12, padding: 20, paddingTop: 8 } });
