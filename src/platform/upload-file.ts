/** A file on this device that a form sends along. */
export type UploadFile = {
  /** Where it lies. */
  uri: string;
  name: string;
  type: string;
};

/** A phone short of space clears the folder of the app's pictures. */
export const PICTURE_GONE = 'This picture is no longer there. Please take it again.';
