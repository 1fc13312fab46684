import { useEffect } from 'react';

import { useLatestCallback } from '@/common/use-latest-callback';

import { registerListener, type ListenerAction } from './event-bus';

/**
 * Subscribes a component to the writes of other screens until it unmounts: lists update their rows,
 * and open questions that were settled elsewhere close.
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
