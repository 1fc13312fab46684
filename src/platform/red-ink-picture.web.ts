/** Only phones look at photos. */
export const redInkPicture = async (_photo: string, _width: number): Promise<Uint8Array | null> =>
  null;
