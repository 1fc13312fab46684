import { useState } from 'react';

import { useApplied } from '@/api/use-applied';

/**
 * The record that a sheet or a dialog is about, kept during its exit animation. Each `show` gives a
 * new `applied`: as a query key it refetches, and its `turn` as a React key remounts.
 */
export function useModalState<Subject>() {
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
