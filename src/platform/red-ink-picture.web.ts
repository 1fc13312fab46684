/** Only Android phones check photos for red ink. */
export const redInkPicture = async (_photo: string, _width: number): Promise<Uint8Array | null> =>
  null;
