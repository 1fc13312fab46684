import { useState } from 'react';

import { mayBeDone } from '@/api/api-error';
import { rowsSince, sentOnce } from '@/api/sent-once';
import { deepEqual } from '@/common/form';

import { isOneOf, personOf, type EntryRecord } from './records';

type Listed = EntryRecord & { SLNo?: string };

/** Where the service lists the user's entries of one kind. */
export type Filed<Row extends Listed, Result> = {
  list: () => Promise<Row[]>;
  /** The answer that was lost. `isChanged`: the form says something else by now. */
  answerOf: (row: Row, isChanged: boolean) => Result;
};

/**
 * Sends an entry, but not again where it has arrived without an answer, perhaps before something in
 * it was corrected. The person may have older entries: only those count that weren't there before
 * the first try. `turn` changes with each new entry.
 */
export function useSending<Data extends EntryRecord, Row extends Listed, Result>(
  kind: 'KX' | 'paper' | 'SP',
  turn: number,
  send: (data: Data) => Promise<Result>,
  { list, answerOf }: Filed<Row, Result>,
) {
  /** What was first sent of a person tells whose entry it is: his name may be corrected since. */
  const [first, setFirst] = useState<{ turn: number; person: string; before: Row[] }>();

  /** What the service refuses to list holds nobody up, as a missing connection does. */
  async function listBefore() {
    try {
      return await list();
    } catch (error) {
      if (mayBeDone(error)) throw error;
      return [];
    }
  }

  return async (record: Data) => {
    const start =
      first?.turn === turn ? first : { turn, person: personOf(record), before: await listBefore() };
    setFirst(start);
    const { person, before } = start;
    const sendOnce = sentOnce({
      keyOf: () => `${kind} entry of ${person}`,
      send: (tried: { record: Data; before: Row[] }) => send(tried.record),
      look: async (newest, sent) => {
        const versions = [newest, ...sent].map((tried) => tried.record);
        const ofPerson = (rows: Row[]) => rows.filter((row) => isOneOf(versions, row));
        const [arrived] = rowsSince(ofPerson(sent[0].before), ofPerson(await list()), ({ SLNo }) =>
          String(SLNo),
        );
        if (!arrived) return null;
        return answerOf(
          arrived,
          versions.some((version) => !deepEqual(version, record)),
        );
      },
    });
    return sendOnce({ record, before });
  };
}
