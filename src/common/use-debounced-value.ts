import { useEffect, useState } from 'react';

/** Debounces a value, so that not every keystroke starts a search. */
export function useDebouncedValue<Value>(value: Value, delay = 450): Value {
  const [rested, setRested] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setRested(value), delay);
    return () => clearTimeout(timer);
  }, [value, delay]);
  return rested;
}
