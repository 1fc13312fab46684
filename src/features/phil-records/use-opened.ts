import { useState } from 'react';

import { useApplied } from '@/api/use-applied';

/** What a sheet is about. It keeps it while it closes; shown again, its rows are asked for anew. */
export function useOpened<Subject>() {
  const { applied, apply } = useApplied<Subject>();
  const [open, setOpen] = useState(false);
  return {
    applied,
    subject: applied?.query,
    open,
    show: (subject: Subject) => {
      apply(subject);
      setOpen(true);
    },
    close: () => setOpen(false),
  };
}
