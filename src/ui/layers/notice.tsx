import { closeNotice, useNotice } from '@/common/notice';

import { PrimaryButton } from '../buttons';
import { PrimaryText } from '../text';
import { Dialog } from './dialog';

/** The dialog behind `showNotice`. Mounted once in the app. */
export function Notice() {
  const { open, title, text } = useNotice();
  return (
    <Dialog open={open} onClose={closeNotice} title={title}>
      <PrimaryText>{text}</PrimaryText>
      <PrimaryButton title="OK" onPress={closeNotice} />
    </Dialog>
  );
}
