import type { Routes } from '@/common/navigation';
import type { SignatureRecord } from '@/common/state-store';
import { UpdateScreen } from '@/features/member-update';
import { featureStack } from '@/ui/feature-stack';

import { DraftsScreen } from './drafts-screen';
import type { EntryMode } from './entry/records';
import { SignatureScreen } from './entry/signature-screen';
import { KXEntry } from './kx-entry/kx-entry-screen';
import type { Draft } from './kx-entry/records';
import { MyOblets } from './register/register-screen';
import { SPEntry } from './sp-entry/sp-entry-screen';

type Entry = { mode: EntryMode; draftId?: Draft };

declare module '@/common/navigation' {
  interface Routes {
    'Oblate register': Inside<'addOblate' | 'spOnline' | 'draftOblate'> | undefined;
    myOblate: undefined;
    /** Registers a new initiate, or adds the missing pages to a draft. */
    addOblate: Entry;
    /** The drafts, or only the one that has this serial number. */
    draftOblate: { draftId?: { sn: string | number } } | undefined;
    spOnline: { mode: EntryMode };
    signature: { signkey: SignatureRecord['key'] };
  }
}

/**
 * The screens for new initiates and drafts. Another feature can put them into its own stack,
 * together with `entrySubjects`.
 */
export const oblateEntry = {
  addOblate: KXEntry,
  draftOblate: DraftsScreen,
  signature: SignatureScreen,
};

/** What each screen is about, for `featureStack`. */
export const entrySubjects = {
  addOblate: ({ mode, draftId }: Partial<Entry>) => mode && [mode, draftId?.SLNo].join(' '),
  spOnline: ({ mode }: Partial<Entry>) => mode,
  signature: ({ signkey }: Partial<Routes['signature']>) => signkey,
};

/** The ritwik's own register, and the entries of new initiates. */
export const OblateRegister = featureStack(
  { myOblate: MyOblets, ...oblateEntry, spOnline: SPEntry, ReSubmit: UpdateScreen },
  entrySubjects,
);
