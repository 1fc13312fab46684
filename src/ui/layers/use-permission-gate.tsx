import { useState } from 'react';

import { openSettings } from '@/platform/open-settings';

import { AlertModal } from './alert-modal';

/**
 * Asks the phone for a permission before work that needs it. If it is refused, `alert` explains
 * where to grant it: draw `alert` in the screen.
 */
export function usePermissionGate(request: () => Promise<boolean>, explanation: string) {
  const [refused, setRefused] = useState(false);
  async function pass() {
    const granted = await request();
    setRefused(!granted);
    return granted;
  }
  const alert = (
    <AlertModal
      open={refused}
      onClose={() => setRefused(false)}
      title={explanation}
      confirmTitle="Open Settings"
      onConfirm={() => {
        if (!openSettings()) setRefused(false);
      }}
    />
  );
  return { pass, alert };
}
