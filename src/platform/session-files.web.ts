import { forgetFiles } from './file-part';

/** Forgets what a session leaves in the browser: photos of members' papers. */
export const clearFiles = async () => forgetFiles();
