/** What a sender of push messages has to know of this phone. */
export type PushAddress = { device: string; token: string; platform: 'android' | 'ios' };

export type PushMessage = {
  title: string | null;
  body: string | null;
  data: Record<string, unknown>;
};

export type PushWatch = {
  /** A message has arrived while the app is open. Android only: iOS doesn't show those. */
  onMessage: (message: PushMessage) => void;
  /** The user has tapped a notice that carries these data. */
  onTap: (data: unknown) => void;
};
