export type NetworkState = {
  /** The phone reports a connection. */
  connected: boolean;
  /** The phone reaches the internet, as far as it knows. */
  online: boolean;
};
