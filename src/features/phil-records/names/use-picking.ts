import { useRef } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { getItem, setItem } from '@/platform/key-value';
import type { Area } from '@/shared-views/areas/records';

import { inSimpleToast, pickRecord } from '../queries';
import type { PhilRecord } from '../records';

/** The storage key for the id of the record that is reserved for the user. */
const PICKED = 'memCode';

/**
 * Reserves the record that the user opens, unless it is reserved for him already. If he opens it to
 * search for its member, he can then give it to a worker.
 */
export function usePicking(area: Area, onSearchable: (record: PhilRecord) => void) {
  const newest = useRef<number>(undefined);
  const { run } = useAction(pickRecord, {
    keyOf: ({ id }, toSearch) => `${id} ${toSearch}`,
    onSuccess: (message, record, toSearch) => {
      if (toSearch) onSearchable(record);
      showSuccess(message, 'Record picked', inSimpleToast);
      // A race: of several records picked in a row, the service reserves only the last one.
      if (newest.current === record.id) setItem(PICKED, String(record.id)).catch(() => {});
    },
    meta: inSimpleToast,
  });

  return async (record: PhilRecord, toSearch: boolean) => {
    newest.current = record.id;
    const picked = await getItem(PICKED).catch(() => null);
    if (Number(picked) !== record.id) return void run(record, toSearch, area);
    if (toSearch) onSearchable(record);
  };
}
