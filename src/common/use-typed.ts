import { useInsertionEffect, useRef } from 'react';

/**
 * What the user has typed by the time of a press: give `type` to the field, and send what `typed()`
 * returns. A busy phone hands over the last key and the press in one task, and React renders after both
 * (`EventQueueProcessor::flushEvents`): the state in the closure of the press is stale. What `useForm`
 * holds needs none of it.
 */
export function useTyped<Value>(value: Value, onChange: (value: Value) => void) {
  const newest = useRef(value);
  useInsertionEffect(() => {
    newest.current = value;
  });
  const typed = () => newest.current;
  function type(changed: Value) {
    newest.current = changed;
    onChange(changed);
  }
  return [typed, type] as const;
}
