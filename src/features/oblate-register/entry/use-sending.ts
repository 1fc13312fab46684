import { useState } from 'react';

import { useSentOnce } from '@/api/use-sent-once';

/**
 * Sends an entry, but not again where it has arrived without an answer, perhaps before something in
 * it was corrected: `find` looks among the service's entries for all versions that were sent.
 * `turn` changes with each new entry.
 */
export function useSending<Data, Result>(
  turn: number,
  send: (data: Data) => Promise<Result>,
  find: (versions: Data[]) => Promise<Result | null>,
) {
  const [sent, setSent] = useState<{ turn: number; versions: Data[] }>({ turn, versions: [] });
  const earlier = sent.turn === turn ? sent.versions : [];
  const sendOnce = useSentOnce(send, (data) => find([data, ...earlier]));
  return (data: Data) => {
    setSent({ turn, versions: [data, ...earlier] });
    return sendOnce(data);
  };
}
