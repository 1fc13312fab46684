import { useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';

import { isOutcomeUnknown } from '@/api/api-error';
import { idempotentWrite, NOT_ARRIVED, rowsSince } from '@/api/idempotent-write';
import { inBackground } from '@/api/request-slots';
import { abortWithNotice, allowRefusal } from '@/api/write-checks';
import { joinNames } from '@/common/text';

import { isSamePerson, matchesEntry, personOf, saysTheSame, type EntryRecord } from './records';

type Listed = EntryRecord & { SLNo?: string };

/** Where the service lists the user's entries of one kind. */
export type Filed<Row extends Listed, Result> = {
  list: (signal: AbortSignal) => Promise<Row[]>;
  /**
   * Makes the result from the listed row, in place of the lost response. `isChanged`: the form was
   * edited after that try.
   */
  answerOf: (row: Row, isChanged: boolean) => Result;
};

type Options<Data, Row extends Listed, Result> = Filed<Row, Result> & {
  kind: 'KX' | 'paper' | 'SP';
  /** Changes with each new entry. */
  turn: number;
  send: (data: Data) => Promise<Result>;
  /** False where the form sends no entries of this kind: their list isn't prefetched then. */
  enabled?: boolean;
};

const RETRY_MS = 15_000;

function tellOfAnother({ devoteeFirstName, devoteeLastName }: EntryRecord): never {
  const name = joinNames(devoteeFirstName, devoteeLastName);
  abortWithNotice(
    'Not sent again',
    `${name} has an entry already, which may be this one. To send this one all the same, press the button once more.`,
  );
}

/**
 * Sends an entry only once: if an earlier try arrived but its response was lost, nothing is sent
 * again, even if the form was corrected since. The person may have older entries, so only those
 * count that weren't in the list before.
 */
export function useSendEntry<Data extends EntryRecord, Row extends Listed, Result>(
  options: Options<Data, Row, Result>,
) {
  const { kind, turn, send, list, answerOf, enabled = true } = options;
  /** Prefetched while the form is filled in, so that a slow connection doesn't delay the submit. */
  const { data: before } = useQuery({
    queryKey: ['entriesBefore', kind, useId(), turn],
    queryFn: ({ signal }) => list(allowRefusal(inBackground(signal))),
    enabled,
    // Keep retrying: filling in the form takes minutes, and the phone may be online by then.
    retry: (_tries, error) => isOutcomeUnknown(error),
    retryDelay: RETRY_MS,
    meta: { silent: true },
  });
  /**
   * The first try for a person. It keeps the idempotency key stable when his name is corrected
   * before a retry.
   */
  const [first, setFirst] = useState<{ turn: number; record: Data; before?: Row[] }>();

  return async (record: Data) => {
    const isGoingOn = first?.turn === turn && isSamePerson(first.record, record);
    const start = isGoingOn ? first : { turn, record, before };
    setFirst(start);
    const sendOnce = idempotentWrite({
      keyOf: () => `${kind} entry of ${personOf(start.record)}`,
      // After a sign-out the app no longer knows of an earlier try. Nobody is initiated twice, so
      // an entry of the same person may be that try. If the user presses again, he has read the
      // notice. A list that hasn't loaded by now holds nothing up.
      check: async () => {
        if (isGoingOn || kind === 'SP') return;
        const entered = before?.find((row) => matchesEntry([record], row));
        if (entered) tellOfAnother(entered);
      },
      send: (tried: { record: Data; before?: Row[] }) => send(tried.record),
      look: async (newest, sent, signal) => {
        const versions = [newest, ...sent].map((tried) => tried.record);
        const ofPerson = (rows: Row[]) => rows.filter((row) => matchesEntry(versions, row));
        const now = ofPerson(await list(signal));
        const [oldest] = sent;
        if (!oldest.before && now.length) {
          // Right after a lost response, report that failure: the notice comes at the next press.
          return sent.includes(newest) ? NOT_ARRIVED : tellOfAnother(now[0]);
        }
        const [arrived] = rowsSince(ofPerson(oldest.before ?? []), now, ({ SLNo }) => String(SLNo));
        return arrived ? answerOf(arrived, !saysTheSame(sent.at(-1)!.record, record)) : NOT_ARRIVED;
      },
    });
    return sendOnce({ record, before: start.before });
  };
}
