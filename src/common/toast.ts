import { createRef } from 'react';
import { create } from 'zustand';

export type ToastMessage = {
  text: unknown;
  /** "success" unless told otherwise. */
  type?: 'success' | 'error' | 'warning';
  /** Milliseconds on screen, 3000 unless told otherwise. */
  duration?: number;
  onPress?: () => void;
};

/** The shared toast: every screen reports the outcome of an action through it. */
export const toastRef = createRef<{ show: (message: ToastMessage) => void }>();

/** Takes the shared toast away, as `endToast` says. */
export const toastEnd = createRef<(text?: string) => void>();

/** What was told before a step that the user has just made, and what he was told by that step. */
const FRESH_MS = 1000;

export const isOver = (told: { text: unknown; at: number }, text?: string) =>
  text === undefined ? Date.now() - told.at > FRESH_MS : told.text === text;

/**
 * Takes away the toast that says this, as it is no longer true or stands elsewhere. Without a text
 * the user has gone on: any toast goes, but for one that has only just come.
 */
export function endToast(text?: string) {
  toastEnd.current?.(text);
  const { toast } = useSimpleToast.getState();
  if (toast && isOver({ text: toast.message, at: toast.at }, text)) {
    useSimpleToast.setState({ toast: null });
  }
}

/** Says why the app doesn't do what the user has asked of it. */
export const showRefusal = (text: string) =>
  toastRef.current?.show({ type: 'error', text, duration: 2000 });

export const SOMETHING_WENT_WRONG = 'Something went wrong';

export type SimpleToast = {
  message: string;
  type: string;
  position: 'top' | 'center' | 'bottom';
  /** Grows with every call, so that each call shows a toast of its own. */
  count: number;
  at: number;
};

export const useSimpleToast = create<{ toast: SimpleToast | null }>(() => ({ toast: null }));

const SIMPLE_TOAST_MS = 5000;
let removal: ReturnType<typeof setTimeout> | undefined;
let count = 0;

/** The simple toast: a plain coloured box, green for "success", red for "error", else blue. */
export function showToast(
  message: string,
  type: string,
  position: SimpleToast['position'] = 'bottom',
) {
  clearTimeout(removal);
  count += 1;
  useSimpleToast.setState({ toast: { message, type, position, count, at: Date.now() } });
  removal = setTimeout(() => useSimpleToast.setState({ toast: null }), SIMPLE_TOAST_MS);
}
