import { useEffect, useState } from 'react';

/** A copy of the value that follows once the value has rested for `delay` milliseconds. */
export function useDebouncedValue<Value>(value: Value, delay = 450): Value {
  const [rested, setRested] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setRested(value), delay);
    return () => clearTimeout(timer);
  }, [value, delay]);
  return rested;
}
