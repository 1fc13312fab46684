import { NotBuiltYet } from '@/ui/not-built-yet';

export { NotBuiltYet as OblateRegister };

/** The entry of a new initiate and its drafts, which the work history opens too. */
export const oblateEntry = { addOblate: NotBuiltYet, draftOblate: NotBuiltYet };
