import { useEffect } from 'react';

import { useLatestCallback } from '@/common/use-latest-callback';

import { registerListener, type ListenerAction } from './event-bus';

/**
 * Subscribes a list to the writes of other screens until it unmounts, so that its rows don't get
 * stale.
 */
export function useAppEvent<Type extends ListenerAction['type']>(
  type: Type,
  onAction: (payload: ListenerAction<Type>['payload']) => void,
) {
  const hear = useLatestCallback((action: ListenerAction) => {
    if (action.type === type) onAction(action.payload as ListenerAction<Type>['payload']);
  });
  useEffect(() => registerListener(hear), [hear]);
}
