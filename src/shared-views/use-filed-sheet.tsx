import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';

import { showDone } from '@/api/show-done';
import { goBack } from '@/common/navigation';
import { SuccessSheet } from '@/ui/layers/success';

type Told = {
  open: boolean;
  /** What the service says to it. */
  message: string;
  /** Where the worker goes once the panel has closed. */
  then?: () => void;
};

/**
 * Tells that a form was filed. Its button leads on to the work history, its cross back from the
 * form; closed otherwise, it leaves the worker at the form. Draw `sheet` in the form's screen.
 */
export function useFiledSheet(trackNow: () => void) {
  const navigation = useNavigation();
  const [told, setTold] = useState<Told>({ open: false, message: '' });
  const close = (then?: () => void) => setTold({ ...told, open: false, then });

  function tell(message: string) {
    if (navigation.isFocused()) setTold({ open: true, message });
    else showDone(message);
  }

  const sheet = (
    <SuccessSheet
      open={told.open}
      title={told.message}
      subtitle="You can now track reach-list under ‘Work History’"
      button={{ title: 'Track now', onPress: () => close(trackNow) }}
      onCross={() => close(() => goBack())}
      onClose={() => close()}
      onClosed={() => told.then?.()}
    />
  );
  return { tell, sheet };
}
