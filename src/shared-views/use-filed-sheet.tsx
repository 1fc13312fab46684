import { useState } from 'react';

import { goBack } from '@/common/navigation';
import { SuccessSheet } from '@/ui/layers/success';

type Panel = {
  open: boolean;
  /** The service's message. */
  message: string;
  trackNow?: () => void;
  /** Where the worker goes once the panel has closed. */
  then?: () => void;
};

/**
 * Tells the user that a form was filed. The cross leads back from the form; closed in another way,
 * the panel leaves him at the form. `trackNow` leads to the work history. Draw `sheet` in the
 * form's screen. `about`: see `SuccessSheet`.
 */
export function useFiledSheet(about?: string) {
  const [panel, setPanel] = useState<Panel>({ open: false, message: '' });
  const close = (then?: () => void) => setPanel({ ...panel, open: false, then });

  const tell = (message: string, trackNow: () => void) =>
    setPanel({ open: true, message, trackNow });

  const sheet = (
    <SuccessSheet
      about={about}
      open={panel.open}
      title={panel.message}
      subtitle="You can now track reach-list under ‘Work History’"
      button={{ title: 'Track now', onPress: () => close(panel.trackNow) }}
      onCross={() => close(() => goBack())}
      onClose={() => close()}
      onClosed={() => panel.then?.()}
    />
  );
  return { tell, sheet };
}
