import { useState } from 'react';

import { messageOf } from '@/api/answers';
import { mayBeDone } from '@/api/api-error';
import { postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { useAction } from '@/api/use-action';
import { SuccessSheet } from '@/ui/layers/success';

import { ReachModal } from './reach-modal';
import { takePosition, useLocationGate } from './use-location-gate';

type ReachedMember = {
  serial: string | number;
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
  /** Update the list here: mark the row, or remove it. */
  onReached: (row: Row) => void;
  /**
   * The response was lost, and the write may have been processed. Refetch the list, or the member
   * could be reached twice.
   */
  onUnsure: () => void;
};

/**
 * Records that a member was reached on the spot, with the phone's position and a remark: give
 * `reach` to a card's button, and draw `layers` in the screen.
 */
export function useReach<Row>(options: Options<Row>) {
  const { memberOf, notice, explanation, onReached, onUnsure } = options;
  const gate = useLocationGate(explanation);
  const [row, setRow] = useState<Row>();
  const [remark, setRemark] = useState('');
  /** 'reached' lasts until the question has closed. Then the success sheet opens. */
  const [step, setStep] = useState<'none' | 'question' | 'reached' | 'told'>('none');

  async function reach(chosen: Row) {
    if (!(await gate.pass())) return;
    setRow(chosen);
    setRemark('');
    setStep('question');
  }

  const { run, busy } = useAction(
    async (reached: Row, notes: string) => {
      // The permission may have been revoked since the sheet opened.
      if (!(await gate.pass())) return false;
      const { serial, code } = memberOf(reached);
      const body = { memKey: serial, memberCode: code, notes, ...(await takePosition()) };
      // A missing position keeps the question open for a retry. A failed request closes it, since
      // the write may have been processed.
      await postAPI(URLS.addToReach, { body })
        .then(messageOf)
        .catch((failure: unknown) => {
          setStep('none');
          if (mayBeDone(failure)) onUnsure();
          throw failure;
        });
      return true;
    },
    {
      onSuccess: (sent, reached) => {
        if (!sent) return;
        setStep('reached');
        onReached(reached);
      },
    },
  );

  const layers = (
    <>
      <ReachModal
        {...(row && memberOf(row))}
        open={step === 'question'}
        onClose={() => {
          if (!busy) setStep('none');
        }}
        onClosed={() => {
          if (step === 'reached') setStep('told');
        }}
        notice={notice}
        remark={remark}
        onChangeRemark={setRemark}
        busy={busy}
        onConfirm={() => row && run(row, remark.trim())}
      />
      <SuccessSheet
        open={step === 'told'}
        onClose={() => setStep('none')}
        title="Added to reach-list successfully!"
        subtitle="You can now track reach-list under ‘reached’ tab"
      />
      {gate.alert}
    </>
  );
  return { reach, layers };
}
