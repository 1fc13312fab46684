import { createRef } from 'react';
import { create } from 'zustand';

/** How long a toast stays. */
export const TOAST_MS = { short: 1500, usual: 2000, long: 4000 };

export type ToastMessage = {
  text: unknown;
  /** "success" unless told otherwise. */
  type?: 'success' | 'error' | 'warning';
  /** Milliseconds on screen, `TOAST_MS.usual` unless told otherwise. */
  duration?: number;
  onPress?: () => void;
};

/** The shared toast: every screen reports the outcome of an action through it. */
export const toastRef = createRef<{ show: (message: ToastMessage) => void }>();

/** Dismisses the shared toast. Call `dismissToast` instead of this. */
export const dismissToastRef = createRef<(text?: string) => void>();

/** A toast younger than this belongs to what the user has just done, and stays. */
const FRESH_MS = 1000;

export const isOver = (shown: { text: unknown; at: number }, text?: string) =>
  text === undefined ? Date.now() - shown.at > FRESH_MS : shown.text === text;

/**
 * Dismisses the toast with this text, which is stale or shown elsewhere. Without a text, when the
 * user has moved on, it dismisses any toast except one that has just appeared.
 */
export function dismissToast(text?: string) {
  dismissToastRef.current?.(text);
  const { toast } = useSimpleToast.getState();
  if (toast && isOver({ text: toast.message, at: toast.at }, text)) {
    useSimpleToast.setState({ toast: null });
  }
}

/** Says why the app doesn't do what the user has asked of it. */
export const showError = (text: string) => toastRef.current?.show({ type: 'error', text });

/** For signs that the service doesn't accept, and that a field therefore leaves out. */
export const refuseSigns = () => showError('Please use English letters and plain signs');

export const SOMETHING_WENT_WRONG = 'Something went wrong';

export type SimpleToast = {
  message: string;
  type: string;
  position: 'top' | 'center' | 'bottom';
  /** A React key: each call mounts a new toast, even with the same text. */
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
