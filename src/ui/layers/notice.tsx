import { useNotice } from '@/common/notice';

import { PrimaryButton } from '../buttons';
import { PrimaryText } from '../text';
import { Dialog } from './dialog';

/** The dialog behind `showNotice`. Stands once in the app. */
export function Notice() {
  const { open, title, text } = useNotice();
  const close = () => useNotice.setState({ open: false });
  return (
    <Dialog open={open} onClose={close} title={title}>
      <PrimaryText>{text}</PrimaryText>
      <PrimaryButton title="OK" onPress={close} />
    </Dialog>
  );
}
