import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { createContext, useContext } from 'react';

import { WAY_BACK } from '@/common/navigation';

/** True in a stack that another screen has opened: its first screen leads back there. */
export const OpenedByOther = createContext(false);

/** Whether another screen has opened this one, so that its header leads back there. */
export function useWayBack() {
  const openedByOther = useContext(OpenedByOther);
  const navigation = useContext(NavigationContext);
  const route = useContext(NavigationRouteContext);
  if (openedByOther || (route?.params && WAY_BACK in route.params)) return true;
  const state = navigation?.getState();
  return state?.type === 'stack' && state.routes.findIndex(({ key }) => key === route?.key) > 0;
}
