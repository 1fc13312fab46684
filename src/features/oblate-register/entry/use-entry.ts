import { useEffect, useEffectEvent, useState } from 'react';

import { useLookup } from '@/api/use-lookup';
import { useForm } from '@/common/form';
import { clearSignature } from '@/common/state-store';
import { useLatestCallback } from '@/common/use-latest-callback';
import { useSession } from '@/session/context';
import { getCurrentLocation } from '@/session/location';
import { attributeOf } from '@/shared-views/address/countries';

import { mayBeCut } from './phone';
import type { EntryRecord } from './records';

type Options<Data> = {
  /** Makes an empty entry; called anew for each one. */
  fresh: () => Data;
  /** The data of the first entry if it doesn't begin empty, such as a draft. */
  start?: Data;
  onNoPosition?: () => void;
};

const countriesOf = (record: EntryRecord & { presCountry?: string }) => [
  record.permCountry,
  record.presCountry,
];

/** The form for one entry after another, and the position where each is made. */
export function useEntry<Data extends EntryRecord>({ fresh, start, onNoPosition }: Options<Data>) {
  const [first] = useState(() => start ?? fresh());
  const plain = useForm<Data>(first);
  const { attributesDetails } = useSession();
  /**
   * Also empties a phone number that may have been cut to ten digits before its country was chosen:
   * it has to be typed again.
   */
  const setFields: typeof plain.setFields = useLatestCallback((changes) =>
    plain.setFields((data) => {
      const fields = typeof changes === 'function' ? changes(data) : changes;
      const next = { ...data, ...fields };
      const isCut = countriesOf(next)
        .filter((country) => !countriesOf(data).includes(country))
        .some((country) => mayBeCut(attributeOf(country, attributesDetails), next.mobile));
      return isCut ? { ...fields, mobile: '' } : fields;
    }),
  );
  const form = { ...plain, setFields };
  const [turn, setTurn] = useState(0);
  const [clearing, setClearing] = useState(false);

  const { run: readPosition } = useLookup(
    (_: null) => getCurrentLocation(),
    (position) => {
      if (position) form.setFields(position as Partial<Data>);
      else onNoPosition?.();
    },
  );

  const begin = useEffectEvent(() => {
    // Drop a stale signature, which came too late for the previous form.
    clearSignature();
    readPosition(null);
  });
  useEffect(() => begin(), []);

  function startAfresh() {
    setClearing(false);
    form.setInitialData(fresh());
    setTurn(turn + 1);
    readPosition(null);
  }

  const { data, initial, dirty } = form.state;
  /** Whether the form is dirty. The position doesn't count, as the app fills it in. */
  const filled = (Object.keys(dirty) as (keyof Data)[]).some(
    (field) =>
      dirty[field] && field !== 'lat' && field !== 'long' && (data[field] || initial[field]),
  );

  return {
    form,
    /** Changes with each new record. As a React key, it resets the fields' own state. */
    turn,
    filled,
    startAfresh,
    readPosition: () => readPosition(null),
    /** Empties the form, but asks first if something is filled in. */
    clear: () => (filled ? setClearing(true) : startAfresh()),
    clearing,
    stopClearing: () => setClearing(false),
  };
}

export type Entry<Data extends EntryRecord> = ReturnType<typeof useEntry<Data>>;
