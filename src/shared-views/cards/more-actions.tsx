import { useState } from 'react';

import { PrimaryButton } from '@/ui/buttons';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';

import type { CardAction } from './card-actions';

/** With `stays` the action opens its layer above the sheet, which stays open. */
export type FurtherAction = CardAction & { stays?: boolean };

type Props = {
  open: boolean;
  onClose: () => void;
  title?: string;
  actions: readonly FurtherAction[];
};

/**
 * The actions for which a card had no room. They run once the sheet has closed, so that they can
 * open another layer.
 */
export function MoreActions({ open, onClose, title = 'More options', actions }: Props) {
  const [chosen, setChosen] = useState<CardAction>();

  function choose(action: FurtherAction) {
    if (action.stays) return action.onPress();
    setChosen(action);
    onClose();
  }

  return (
    <Sheet
      open={open}
      onClose={() => {
        setChosen(undefined);
        onClose();
      }}
      onClosed={() => {
        chosen?.onPress();
        setChosen(undefined);
      }}
      title={title}
      height="75%"
    >
      <SheetScroll>
        {actions
          .filter(({ when }) => when !== false)
          .map((action) => (
            <PrimaryButton
              key={action.title}
              outlined={!action.filled && !action.critical}
              title={action.title}
              critical={action.critical}
              disabled={action.disabled}
              onPress={() => choose(action)}
            />
          ))}
      </SheetScroll>
    </Sheet>
  );
}
