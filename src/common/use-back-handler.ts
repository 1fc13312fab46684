import { createContext, useContext, useEffect, useEffectEvent } from 'react';

import { onBack } from '@/platform/back';

/** Whether the layer is open in which something stands; nothing outside of layers. */
export const LayerIsOpen = createContext<boolean | undefined>(undefined);

/**
 * While active, a back press runs the handler; the newest active handler is asked first.
 * A handler that returns false leaves the press to the next one. Escape closes only layers, and
 * does the same as back for what stands in an open one.
 */
export function useBackHandler(
  active: boolean,
  handler: () => boolean | void,
  options?: { layer?: boolean },
) {
  const press = useEffectEvent(() => handler() !== false);
  const around = useContext(LayerIsOpen);
  const isLayer = options?.layer ?? false;
  const listens = active && (isLayer || around !== false);
  const layer = isLayer || around !== undefined;
  useEffect(() => (listens ? onBack(press, { layer }) : undefined), [listens, layer]);
}
