import { useEffect } from 'react';

import { useNewest } from '@/common/use-newest';

import { registerListener, type ListenerAction } from './event-bus';

/** Lets a list follow what other screens did to its members, for as long as it is there. */
export function useStagnantAction<Type extends ListenerAction['type']>(
  type: Type,
  onAction: (payload: ListenerAction<Type>['payload']) => void,
) {
  const hear = useNewest((action: ListenerAction) => {
    if (action.type === type) onAction(action.payload as ListenerAction<Type>['payload']);
  });
  useEffect(() => registerListener(hear), [hear]);
}
