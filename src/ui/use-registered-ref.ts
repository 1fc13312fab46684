import { useEffect, useRef } from 'react';

/**
 * The `ref` of an element that is kept in a set while it is mounted. An effect updates the set,
 * because `react-native-web` ignores the cleanup function of a ref callback (`mergeRefs`).
 */
export function useRegisteredRef<Element>(list: Set<Element> | null, stands = true) {
  const ref = useRef<Element>(null);
  useEffect(() => {
    const element = ref.current;
    if (!list || !stands || !element) return;
    list.add(element);
    return () => void list.delete(element);
  }, [list, stands]);
  return ref;
}
