import { useState, type ReactNode } from 'react';

import type { FailureMeta } from '@/api/failures';
import { useAction } from '@/api/use-action';
import { deepEqual } from '@/common/form';

import { AlertModal, TransferAndAddModal } from './alert-modal';

type Wording = {
  title: string;
  confirmTitle: string;
  /** Can be taken back: asked without the red of a critical action. */
  mild?: boolean;
  /** Offers a field for a note that goes with the answer; for critical questions. */
  notes?: boolean;
};

type Options<Subject, Result> = {
  /** What the user is asked about a subject. */
  wording: (subject: Subject) => Wording;
  /** What happens when the user agrees. The question stays open until it went through. */
  write: (subject: Subject, notes: string) => Promise<Result>;
  /** Tells of it and brings the list up to date, also when the user has left the screen by then. */
  onDone?: (result: Result, subject: Subject) => void;
  /** What follows, such as a sheet or another screen: it starts once the question is gone. */
  then?: (result: Result, subject: Subject) => void;
  /** Closes also when it didn't go through. */
  closesOnFailure?: boolean;
  /** Runs when it didn't go through, as to refetch a stale list. */
  onFailure?: (subject: Subject) => void;
  /** What the answer needs besides, such as a name to type; for mild questions. */
  children?: ReactNode;
  meta?: FailureMeta;
};

type Asked<Subject, Result> = {
  subject: Subject;
  open: boolean;
  notes: string;
  done?: { result: Result };
};

/**
 * Asks before a write about a record: `ask` opens the question, `question` is drawn in the screen,
 * `dismiss` closes it where another write has made it pointless. It keeps its texts during the exit
 * animation.
 */
export function useQuestion<Subject, Result>(options: Options<Subject, Result>) {
  const { wording, write, onDone, then, closesOnFailure, onFailure, children, meta } = options;
  const [asked, setAsked] = useState<Asked<Subject, Result>>();
  /**
   * A late response must not change the question about another record, only that about its own. By
   * value, since each asking brings another object.
   */
  const change = (subject: Subject, changes: Partial<Asked<Subject, Result>>) =>
    setAsked((current) =>
      current && deepEqual(current.subject, subject) ? { ...current, ...changes } : current,
    );

  const { run, busy } = useAction(write, {
    onSuccess: (result, subject) => {
      change(subject, { open: false, done: { result } });
      onDone?.(result, subject);
    },
    onSuccessAfterUnmount: onDone,
    onFailure: (subject) => {
      if (closesOnFailure) change(subject, { open: false });
      onFailure?.(subject);
    },
    meta,
  });

  const ask = (subject: Subject) => setAsked({ subject, open: true, notes: '' });
  const dismiss = () => setAsked((current) => current && { ...current, open: false });
  if (!asked) return { ask, dismiss, question: null };

  const { mild, notes: withNotes, ...texts } = wording(asked.subject);
  const shared = {
    ...texts,
    open: asked.open,
    onClose: () => change(asked.subject, { open: false }),
    onClosed: () => asked.done && then?.(asked.done.result, asked.subject),
    busy,
    onConfirm: () => run(asked.subject, asked.notes),
  };
  const notes = withNotes && {
    notes: asked.notes,
    onChangeNotes: (text: string) => change(asked.subject, { notes: text }),
  };
  const question = mild ? (
    <TransferAndAddModal {...shared}>{children}</TransferAndAddModal>
  ) : (
    <AlertModal {...shared} {...notes} />
  );
  return { ask, dismiss, question };
}
