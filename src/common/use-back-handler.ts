import { createContext, useContext, useEffect, useEffectEvent } from 'react';

import { onBack } from '@/platform/back';

/** Whether the surrounding layer is open; undefined outside of layers. */
export const LayerIsOpen = createContext<boolean | undefined>(undefined);

/**
 * Handles the back button while `active`. The newest handler runs first; if it returns false, the
 * next one gets the press. In browsers Escape runs only the newest handler, and only if that
 * belongs to a layer.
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
