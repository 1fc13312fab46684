/** A file on this device that a form sends along. */
export type UploadFile = {
  /** Where it lies. */
  uri: string;
  name: string;
  type: string;
};
