import { useState } from 'react';

import { useApplied } from '@/api/use-applied';

/**
 * What a sheet or a dialog is about. It keeps its `subject` while it closes. Each `show` is a new
 * turn of `applied`: as a query's key it asks anew, as a part's key it makes the part start afresh.
 */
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
