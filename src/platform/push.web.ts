import type { PushAddress, PushMessage, PushWatch } from './push-message';

// The KX service sends push messages to phones only.
export const requestPushAddress = async (): Promise<PushAddress | null> => null;

export const showNotification = async (_message: PushMessage) => {};

export const watchPush =
  (_watch: PushWatch): (() => void) =>
  () => {};
