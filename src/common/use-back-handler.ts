import { useEffect, useEffectEvent } from 'react';

import { onBack } from '@/platform/back';

/**
 * While active, a back press runs the handler; the newest active handler is asked first.
 * A handler that returns false leaves the press to the next one. Escape closes only layers.
 */
export function useBackHandler(
  active: boolean,
  handler: () => boolean | void,
  options?: { layer?: boolean },
) {
  const press = useEffectEvent(() => handler() !== false);
  const layer = options?.layer ?? false;
  useEffect(() => (active ? onBack(press, { layer }) : undefined), [active, layer]);
}
