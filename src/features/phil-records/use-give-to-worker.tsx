import { useState } from 'react';

import { showError } from '@/common/toast';
import { useFieldWorkers, workerName, type FieldWorker } from '@/shared-views/areas/places';
import type { Area } from '@/shared-views/areas/records';
import { ChoiceSheet, rowsFrom } from '@/ui/forms/choice';
import { useModalState } from '@/ui/layers/use-modal-state';
import { useQuestion } from '@/ui/layers/use-question';

import { inSimpleToast } from './queries';
import type { Handover } from './records';

type Options<Subject> = {
  area: Area;
  workers: Parameters<typeof useFieldWorkers>[1];
  give: (handover: Handover<Subject>) => Promise<string>;
  onGiven: (subject: Subject, message: string) => void;
  /** Runs after a success, once the sheet has closed. */
  then?: () => void;
  /** Closes the question after a failure, so that the user chooses a worker again. */
  closesOnFailure?: boolean;
  onFailure?: (subject: Subject) => void;
};

/** Gives a record or a wishlist to a worker of the area: call `choose`, and draw `layers`. */
export function useGiveToWorker<Subject extends { id: number }>(options: Options<Subject>) {
  const { area, workers, give, onGiven, then, closesOnFailure, onFailure } = options;
  const { subject, open, show, close } = useModalState<Subject>();
  const [given, setGiven] = useState(false);
  const choice = rowsFrom<FieldWorker>(
    useFieldWorkers(area, workers, { enabled: open, meta: inSimpleToast }),
  );

  const { ask, dismiss, question } = useQuestion({
    wording: ({ worker }: { subject: Subject; worker: FieldWorker }) => ({
      title: `Are you sure the data transfer to ${worker.first_name}  ${worker.last_name}?`,
      confirmTitle: 'Yes, Assign',
      mild: true,
    }),
    write: (chosen) => give({ ...chosen, area }),
    onDone: (message, chosen) => {
      // A race: the sheet may be about another record or wishlist by the time of the response.
      if (chosen.subject.id === subject?.id) {
        setGiven(true);
        close();
        dismiss();
      }
      onGiven(chosen.subject, message);
    },
    closesOnFailure,
    onFailure: (chosen) => onFailure?.(chosen.subject),
    meta: inSimpleToast,
  });

  function choose(about: Subject) {
    if (!area.district) return showError('Please select a district in the filter first');
    setGiven(false);
    show(about);
  }

  const layers = (
    <>
      <ChoiceSheet
        {...choice}
        open={open}
        onClose={close}
        onClosed={() => given && then?.()}
        title="Select a worker"
        text={(worker) => workerName(worker) + (worker.email_id ? `(${worker.email_id})` : '')}
        asWritten
        search={{ placeholder: '(Select/search)', only: workerName }}
        stays
        onChoose={(worker) => subject && ask({ subject, worker })}
      />
      {question}
    </>
  );
  return { choose, layers };
}
