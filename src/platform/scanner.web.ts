import { pickImage } from './pick-image';

/** A browser has no scanner. A phone's browser offers its camera beside the files. */
export const scanPage = (_quality?: number, _onMore?: () => void) => pickImage('library');
