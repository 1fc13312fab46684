import { useState } from 'react';

import { SuccessSheet } from '@/ui/layers/success';

import { toLogin } from './frame';

type Props = {
  open: boolean;
  onClose: () => void;
  title: string;
  subtitle: string;
  button?: string;
};

/**
 * The last step of a flow. Its button and its cross lead to sign-in. If the sheet is closed in
 * another way, the screen stays.
 */
export function DoneSheet({ open, onClose, title, subtitle, button = 'Login Now' }: Props) {
  const [leaving, setLeaving] = useState(false);
  function leave() {
    setLeaving(true);
    onClose();
  }

  return (
    <SuccessSheet
      open={open}
      onClose={onClose}
      onCross={leave}
      onClosed={() => leaving && toLogin()}
      title={title}
      subtitle={subtitle}
      button={{ title: button, onPress: leave }}
    />
  );
}
