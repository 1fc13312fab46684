import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';

import { messageOf } from '@/api/answers';
import { getData, patchAPI } from '@/api/client';
import type { FailureMeta } from '@/api/failures';
import { showDone } from '@/api/show-done';
import { URLS } from '@/api/urls';
import { useAction } from '@/api/use-action';
import type { Applied } from '@/api/use-applied';
import { useLookup } from '@/api/use-lookup';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import { findBySerial } from '@/shared-views/members/find-by-serial';

import { bodyOf, type MemberUpdateRecord, type UpdateForm } from './records';

export const useSerialSearch = (applied: Applied<string | number> | null, meta?: FailureMeta) =>
  useQuery({
    queryKey: ['serialSearch', applied],
    queryFn: ({ signal }) => findBySerial(applied!.query, signal),
    enabled: applied !== null,
    meta,
  });

async function fetchRecord(memberKey: number, signal: AbortSignal) {
  const path = { memberKey };
  const record = await getData<MemberUpdateRecord | undefined>(URLS.searchSpecificMember, {
    path,
    signal,
  });
  if (!record) throw new Error(SOMETHING_WENT_WRONG);
  return record;
}

/** Loads the record of one member to be corrected. Of two asked for, only the later one comes. */
export function useUpdateRecord(onLoaded: (record: MemberUpdateRecord) => void) {
  const [asked, setAsked] = useState<number>();
  const { run, drop, busy } = useLookup(fetchRecord, onLoaded);
  function load(memberKey: number) {
    setAsked(memberKey);
    run(memberKey);
  }
  return { load, drop, loading: busy ? asked : undefined };
}

/** Files the whole form as a correction; what the service says to it is handed on. */
export const useCorrection = (onFiled: (message: string, filed: UpdateForm) => void) =>
  useAction(
    async (memberKey: MemberUpdateRecord['memberKey'], form: UpdateForm) => {
      const path = { memberCode: memberKey };
      const answer = await patchAPI(URLS.submitUpdateData, { path, body: bodyOf(form) });
      return messageOf(answer) || 'The correction is filed';
    },
    {
      onSuccess: (message, _memberKey, form) => onFiled(message, form),
      onLeft: (message) => showDone(message),
    },
  );
