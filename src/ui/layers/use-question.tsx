import { useState, type ReactNode } from 'react';

import type { FailureMeta } from '@/api/failures';
import { useAction } from '@/api/use-action';
import { deepEqual } from '@/common/form';

import { AlertModal, TransferAndAddModal } from './alert-modal';

type Wording = {
  title: string;
  confirmTitle: string;
  /** For an action that can be undone: asked without the red of a critical one. */
  mild?: boolean;
  /** Shows a field for a note that is sent with the write; only in critical questions. */
  notes?: boolean;
};

type Options<Subject, Result> = {
  /** What the user is asked about a subject. */
  wording: (subject: Subject) => Wording;
  /** Runs when the user agrees. The question stays open until the write has succeeded. */
  write: (subject: Subject, notes: string) => Promise<Result>;
  /** Reports the success and updates the list, even if the user has left the screen by then. */
  onDone?: (result: Result, subject: Subject) => void;
  /** Opens what comes next, such as a sheet or another screen. Runs once the question is gone. */
  then?: (result: Result, subject: Subject) => void;
  /** Closes the question even if the write fails. */
  closesOnFailure?: boolean;
  /** Runs when the write fails, for example to refetch a stale list. */
  onFailure?: (subject: Subject) => void;
  /** Further input that the write needs, such as a field for a name; only in mild questions. */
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
   * A late response may only change the question about its own record, not one about another. The
   * records are compared by value, since each `ask` brings a new object.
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
