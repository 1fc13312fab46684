import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';

import { messageOf } from '@/api/answers';
import { getData, getRows, patchAPI } from '@/api/client';
import { reportFailure, type FailureMeta } from '@/api/failures';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { showSuccess } from '@/api/show-success';
import { URLS } from '@/api/urls';
import { useAction } from '@/api/use-action';
import type { Applied } from '@/api/use-applied';
import { useLookup } from '@/api/use-lookup';
import { conflict } from '@/api/write-checks';
import { deepEqual } from '@/common/form';
import { SOMETHING_WENT_WRONG, TOAST_MS } from '@/common/toast';
import { useIsMe } from '@/session/use-is-me';
import { findBySerial, findMember } from '@/shared-views/members/find-by-serial';
import { APPROVED, FW_COMPLETED, isRejected } from '@/shared-views/members/record-status';
import type { MemberDetails } from '@/shared-views/members/records';

import {
  bodyOf,
  isActive,
  linkOf,
  MAY_BE_PENDING,
  mayFile,
  subjectOf,
  type MemberUpdateRecord,
  type UpdateForm,
} from './records';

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

/** Loads a member's record to be corrected. When two requests race, the newer one wins. */
export function useLoadRecord(onLoaded: (record: MemberUpdateRecord) => void) {
  const [asked, setAsked] = useState<number>();
  const { run, drop, busy } = useLookup(fetchRecord, (record) => {
    // Lists of visits lead here too. The form would refuse this record only after its last step.
    const isCorrected = [FW_COMPLETED, ...APPROVED].includes(Number(record.recordStatus));
    if (isCorrected) reportFailure(new Error(MAY_BE_PENDING), meta);
    else onLoaded(record);
  });
  function load(memberKey: number) {
    setAsked(memberKey);
    run(memberKey);
  }
  return { load, drop, loading: busy ? asked : undefined };
}

const FILED = 'The correction is filed';
const REJECTED_SINCE = 'The correction had arrived, and has been rejected since';

const UNLINKED =
  'This member is no longer linked to a family. Verify the family code again. Nothing was sent.';

/** These messages are longer than the usual ones. */
const meta = { toastMs: TOAST_MS.long };

type Filing = {
  record: MemberUpdateRecord;
  form: UpdateForm;
  /** Before opening the form, the worker has picked which person of a family the member is. */
  isPicked?: boolean;
};

/**
 * Brings the form's match with a phil record up to date, unless the worker has picked a person
 * himself: a colleague may have made or removed a match after the form was opened.
 */
async function withNewestLink(filing: Filing, signal: AbortSignal) {
  const { record, form, isPicked } = filing;
  if (isPicked || form.lastIshtabhrityDate !== undefined) return filing;
  const now = await fetchRecord(Number(record.memberKey), signal);
  if (String(now.memberKey) !== String(record.memberKey)) return filing;
  const link = linkOf(now);
  if (!link.encryptedMemCode) {
    // The service may merely leave out the match of a rejected correction.
    if ([record, now].some(({ recordStatus }) => isRejected(recordStatus))) return filing;
    if (isActive(form)) throw conflict(UNLINKED);
  }
  return { ...filing, form: { ...form, ...link } };
}

/** Says whose correction keeps this one from being filed. */
async function explainFirst(record: MemberUpdateRecord, isMine: boolean, signal: AbortSignal) {
  if (isMine) return 'You have corrected this record already. Nothing was sent.';
  const [member] = await getRows<MemberDetails>(URLS.devoteeDetailsURL, {
    path: { memKey: record.memberKey },
    query: { state: record.permanentState || record.recommendedState },
    signal,
  }).catch(() => []);
  const worker = member?.updatedByFWName;
  return worker ? `${worker} has corrected this record already. Nothing was sent.` : MAY_BE_PENDING;
}

/** Files the whole form as a correction. `onFiled` gets the service's message. */
export function useCorrection(onFiled: (message: string, filed: UpdateForm) => void) {
  const isMe = useIsMe();
  /** Whether the record's status was "rejected" right before this form was last sent. */
  const [wasRejected, setWasRejected] = useState<boolean>();
  /** The form stays open once it is filed: a mistake can be fixed until somebody reviews it. */
  const [isFiled, setFiled] = useState(false);
  const file = idempotentWrite({
    keyOf: ({ record }) => `correction of ${record.memberKey}`,
    // The form may be stale: a colleague may have corrected the record since it was opened.
    check: async (filing, signal) => {
      const { record } = filing;
      const newest = withNewestLink(filing, signal);
      // It may reject before it is awaited: that must not count as unhandled.
      newest.catch(() => {});
      const member = await findMember(record.memberKey, signal);
      if (member) {
        const isMine = isMe(member.updatedBy);
        const isMended = isFiled && isMine && Number(member.recordStatus) === FW_COMPLETED;
        if (!isMended && !mayFile(member, isMine))
          throw conflict(await explainFirst(record, isMine, signal));
        setWasRejected(isRejected(member.recordStatus));
      }
      return newest;
    },
    send: async ({ record, form }: Filing) => {
      const path = { memberCode: record.memberKey };
      const answer = await patchAPI(URLS.submitUpdateData, { path, body: bodyOf(form) });
      return messageOf(answer) || FILED;
    },
    look: async ({ record, form }, sent, signal) => {
      // The first filing left the same status, which can't tell whether the fixed one has arrived.
      if (isFiled) return NOT_ARRIVED;
      const member = await findMember(record.memberKey, signal);
      const isMine = isMe(member?.updatedBy);
      if (!member || !isMine) return NOT_ARRIVED;
      // The worker decides whether to file it again, once he has read why it was rejected.
      if (wasRejected === false && isRejected(member.recordStatus)) return REJECTED_SINCE;
      if (mayFile(member, isMine)) return NOT_ARRIVED;
      return deepEqual(sent.at(-1)!.form, form) ? FILED : `${FILED} as it was first sent`;
    },
  });
  return useAction(file, {
    onSuccess: (message, { form }) => {
      setFiled(true);
      onFiled(message, form);
    },
    onSuccessAfterUnmount: (message, { record }) =>
      showSuccess(message, '', { ...meta, about: subjectOf(record) }),
    about: ({ record }) => subjectOf(record),
    meta,
  });
}
