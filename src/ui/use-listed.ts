import { useEffect, useRef } from 'react';

/**
 * The `ref` of an element that a list holds while it stands there. An effect does it: React Native's
 * browser part ignores the clean-up that a `ref` returns (`react-native-web`, `mergeRefs`).
 */
export function useListed<Element>(list: Set<Element> | null, stands = true) {
  const ref = useRef<Element>(null);
  useEffect(() => {
    const element = ref.current;
    if (!list || !stands || !element) return;
    list.add(element);
    return () => void list.delete(element);
  }, [list, stands]);
  return ref;
}
