import { useEffect, useState } from 'react';

import { installedVersion, readStorePage } from '@/platform/app-store';

/** The version in the store's page, scraped from its script. */
export const offeredVersion = (page: string) => /\[\[\["(\d+(?:\.\d+)*)"\]\]/.exec(page)?.[1] ?? '';

export function isNewer(offered: string, installed: string): boolean {
  const ours = installed.split('.').map(Number);
  const theirs = offered.split('.').map(Number);
  const first = theirs.findIndex((part, index) => part !== (ours[index] ?? 0));
  return first >= 0 && theirs[first] > (ours[first] ?? 0);
}

/** Whether the store has a newer version, until the user dismisses it. */
export function useStoreUpdate() {
  const [offered, setOffered] = useState(false);
  useEffect(() => {
    readStorePage().then(
      (page) => setOffered(isNewer(offeredVersion(page), installedVersion)),
      // Without a connection to the store, sign-in goes on as usual.
      () => {},
    );
  }, []);
  return { offered, dismiss: () => setOffered(false) };
}
