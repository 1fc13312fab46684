import { NavigationContext } from '@react-navigation/native';
import { useContext, useSyncExternalStore } from 'react';

/**
 * Whether the surrounding screen has the focus. Unlike `useIsFocused` it doesn't throw outside of a
 * navigator.
 */
export function useIsScreenFocused() {
  const navigation = useContext(NavigationContext);
  const listen = (notify: () => void) => {
    const stops = [
      navigation?.addListener('focus', notify),
      navigation?.addListener('blur', notify),
    ];
    return () => stops.forEach((stop) => stop?.());
  };
  return useSyncExternalStore(listen, () => navigation?.isFocused() ?? true);
}
