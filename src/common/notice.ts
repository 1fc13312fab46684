import { create } from 'zustand';

export const useNotice = create(() => ({ open: false, title: '', text: '' }));

/** Shows what the user has to know before going on, in a dialog with one button. */
export const showNotice = (title: string, text: string) =>
  useNotice.setState({ open: true, title, text });

/** Shows a notice, and resolves once the user has closed it. */
export function untilRead(title: string, text: string) {
  showNotice(title, text);
  return new Promise<void>((resolve) => {
    const stop = useNotice.subscribe(({ open }) => {
      if (open) return;
      stop();
      resolve();
    });
  });
}

export const closeNotice = () => useNotice.setState({ open: false });
