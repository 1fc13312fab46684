import { pickImage } from './pick-image';

/** A browser has no scanner: the user picks a file, or on a phone takes a photo. */
export const scanPage = (_quality?: number, _onMore?: () => void) => pickImage('library');
