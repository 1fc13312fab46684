import { useState } from 'react';

import { sentOnce } from '@/api/sent-once';

import { personOf, type EntryRecord } from './records';

/**
 * Sends an entry, but not again where it has arrived without an answer, perhaps before something in
 * it was corrected: `find` looks among the service's entries for all versions that were sent, the
 * newest first. `turn` changes with each new entry.
 */
export function useSending<Data extends EntryRecord, Result>(
  kind: 'KX' | 'paper' | 'SP',
  turn: number,
  send: (data: Data) => Promise<Result>,
  find: (versions: Data[]) => Promise<Result | null>,
) {
  /** Whose entry it is. What was first sent of him tells, as his name may be corrected since. */
  const [first, setFirst] = useState<{ turn: number; person: string }>();
  return (data: Data) => {
    const person = first?.turn === turn ? first.person : personOf(data);
    setFirst({ turn, person });
    const sendOnce = sentOnce({
      keyOf: () => `${kind} entry of ${person}`,
      send,
      look: (newest, sent) => find([newest, ...sent]),
    });
    return sendOnce(data);
  };
}
