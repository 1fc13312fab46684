export type NetworkState = {
  /** The phone reports a connection. */
  connected: boolean;
  /** It is connected and, as far as it knows, reaches the internet. */
  online: boolean;
};
