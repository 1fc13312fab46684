import { useRef, useState } from 'react';

import { messageOf } from '@/api/answers';
import { postAPI } from '@/api/client';
import { ARRIVED, idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { showSuccess } from '@/api/show-success';
import { dropUnsent } from '@/api/unsent';
import { URLS } from '@/api/urls';
import { useAction } from '@/api/use-action';
import { useLatestCallback } from '@/common/use-latest-callback';
import { dispatchAction, MEMBER_REACHED } from '@/session/event-bus';
import { useAppEvent } from '@/session/use-app-event';
import { SuccessSheet } from '@/ui/layers/success';

import { ReachModal } from './reach-modal';
import { takePosition, useLocationGate } from './use-location-gate';

type Serial = string | number;

type ReachedMember = {
  serial: Serial;
  /** The member's code in the phil records. */
  code?: string | number | null;
  name?: string | null;
  /** Who reached the member before. */
  reachedBy?: string | null;
};

type Options<Row> = {
  memberOf: (row: Row) => ReachedMember;
  /** What a worker has to know about reaching, as the service words it. */
  notice?: string | null;
  /** Where to grant the permission for the phone's position. */
  explanation?: string;
  /** Asks the service, after a lost response, whether the user has reached the member. */
  isReached: (row: Row, signal: AbortSignal) => Promise<boolean>;
  /** Update the list here: mark the member or remove him. Runs for reaches on other screens too. */
  onReached: (serial: Serial) => void;
  /** Refetches the list. After a failed write, or one that outlived its screen, it may be stale. */
  renew: () => void;
};

const REACH = 'reach';
const DONE = 'Added to reach-list successfully!';

/**
 * Records that a member was reached on the spot, with the phone's position and a remark: give
 * `reach` to a card's button, and draw `layers` in the screen.
 */
export function useReach<Row>(options: Options<Row>) {
  const { memberOf, notice, explanation, isReached, onReached, renew } = options;
  const gate = useLocationGate(explanation);
  const [row, setRow] = useState<Row>();
  const [remark, setRemark] = useState('');
  /** 'reached' lasts until the question has closed. Then the success sheet opens. */
  const [step, setStep] = useState<'none' | 'question' | 'reached' | 'success'>('none');
  const serialOf = (member: Row) => memberOf(member).serial;

  /** Whether this member's question is open: by now the user may have opened another member's. */
  const asksAbout = (serial: Serial) =>
    step === 'question' && row !== undefined && String(serialOf(row)) === String(serial);

  /** True while this screen sends the event itself: its question leads on to the success sheet. */
  const isTelling = useRef(false);
  useAppEvent(MEMBER_REACHED, (serial) => {
    dropUnsent(REACH, serial);
    // Another screen has sent the reach that is asked about here: a press would store it twice.
    if (!isTelling.current && asksAbout(serial)) setStep('none');
    onReached(serial);
  });

  // Without `looksFirst`: a member who lapses again may be reached again.
  const send = idempotentWrite({
    keyOf: ({ member }: { member: Row; body: { notes: string } }) => `reach of ${serialOf(member)}`,
    send: async ({ body }) => messageOf(await postAPI(URLS.addToReach, { body })),
    look: async ({ member }, _sent, signal) =>
      (await isReached(member, signal)) ? ARRIVED : NOT_ARRIVED,
    typed: ({ body }) => body.notes,
  });

  const fail = useLatestCallback((member: Row) => {
    if (asksAbout(serialOf(member))) setStep('none');
    renew();
  });

  const { run, isBusy, unsent } = useAction(
    async (member: Row, notes: string) => {
      // The permission may have been revoked since the sheet opened.
      if (!(await gate.pass())) return false;
      const { serial, code } = memberOf(member);
      const body = { memKey: serial, memberCode: code, notes, ...(await takePosition()) };
      // A missing position keeps the question open for a retry, a failed request closes it.
      await send({ member, body }).catch((failure: unknown) => {
        fail(member);
        throw failure;
      });
      isTelling.current = true;
      dispatchAction({ type: MEMBER_REACHED, payload: serial });
      isTelling.current = false;
      return true;
    },
    {
      name: REACH,
      keyOf: serialOf,
      onSuccess: (sent, member) => {
        if (!sent) return;
        if (asksAbout(serialOf(member))) setStep('reached');
        else showSuccess(DONE);
      },
      onSuccessAfterUnmount: (sent) => {
        if (!sent) return;
        showSuccess(DONE);
        renew();
      },
    },
  );
  const reach = useLatestCallback(async (chosen: Row) => {
    if (!(await gate.pass())) return;
    setRow(chosen);
    setRemark(unsent(serialOf(chosen))?.[1] ?? '');
    setStep('question');
  });

  const busy = row !== undefined && isBusy(serialOf(row));

  function close() {
    if (row && !busy) dropUnsent(REACH, serialOf(row));
    setStep('none');
  }

  const layers = (
    <>
      <ReachModal
        {...(row && memberOf(row))}
        open={step === 'question'}
        onClose={close}
        onClosed={() => {
          if (step === 'reached') setStep('success');
        }}
        notice={notice}
        remark={remark}
        onChangeRemark={setRemark}
        busy={busy}
        onConfirm={() => row && run(row, remark.trim())}
      />
      <SuccessSheet
        open={step === 'success'}
        onClose={() => setStep('none')}
        title={DONE}
        subtitle="You can now track reach-list under ‘reached’ tab"
      />
      {gate.alert}
    </>
  );
  return { reach, layers };
}
