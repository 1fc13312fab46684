import { create } from 'zustand';

export const useNotice = create(() => ({ open: false, title: '', text: '' }));

/** Tells what the user has to know before going on, with one button to agree. */
export const showNotice = (title: string, text: string) =>
  useNotice.setState({ open: true, title, text });

export const closeNotice = () => useNotice.setState({ open: false });
