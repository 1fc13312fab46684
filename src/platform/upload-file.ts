/** A file on this device that a form sends along. */
export type UploadFile = {
  uri: string;
  name: string;
  type: string;
};

/** A phone that runs out of space may delete the app's pictures. */
export const PICTURE_GONE = 'This picture is no longer there. Please take it again.';
