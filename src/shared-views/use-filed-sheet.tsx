import { useState } from 'react';

import { goBack } from '@/common/navigation';
import { SuccessSheet } from '@/ui/layers/success';

type Told = {
  open: boolean;
  /** What the service says to it. */
  message: string;
  trackNow?: () => void;
  /** Where the worker goes once the panel has closed. */
  then?: () => void;
};

/**
 * Tells that a form was filed. Its cross leads back from the form; closed otherwise, it leaves the
 * worker at the form. Where the work history shows what was filed, `trackNow` leads to its tab.
 * Draw `sheet` in the form's screen.
 */
export function useFiledSheet() {
  const [told, setTold] = useState<Told>({ open: false, message: '' });
  const close = (then?: () => void) => setTold({ ...told, open: false, then });

  const tell = (message: string, trackNow?: () => void) =>
    setTold({ open: true, message, trackNow });

  const sheet = (
    <SuccessSheet
      open={told.open}
      title={told.message}
      {...(told.trackNow && {
        subtitle: 'You can now track reach-list under ‘Work History’',
        button: { title: 'Track now', onPress: () => close(told.trackNow) },
      })}
      onCross={() => close(() => goBack())}
      onClose={() => close()}
      onClosed={() => told.then?.()}
    />
  );
  return { tell, sheet };
}
