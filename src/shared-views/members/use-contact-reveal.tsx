import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';

import { useApplied } from '@/api/use-applied';

import { ViewContactModal } from './contact-modal';

type Options<Member> = {
  /** The user has the right to see this number. */
  allowed: boolean;
  /** Asks for the number, once the user has agreed to the privacy notice. */
  numberOf: (member: Member, signal: AbortSignal) => Promise<string>;
};

/**
 * Shows a member's phone number after a question about privacy: draw `dialog` in the screen.
 * `reveal` is absent for users without the right. A number that comes late never shows for another
 * member.
 */
export function useContactReveal<Member>({ allowed, numberOf }: Options<Member>) {
  const [open, setOpen] = useState(false);
  const [member, setMember] = useState<Member>();
  const { applied: agreed, apply: agree, clear } = useApplied<Member>();
  const { data: number, isError } = useQuery({
    queryKey: ['contactNumber', agreed],
    queryFn: ({ signal }) => numberOf(agreed!.query, signal),
    enabled: agreed !== null,
  });

  function reveal(chosen: Member) {
    clear();
    setMember(chosen);
    setOpen(true);
  }

  const dialog = (
    <ViewContactModal
      open={open && !isError}
      onClose={() => setOpen(false)}
      agreed={agreed !== null}
      onAgree={() => member && agree(member)}
      number={number}
    />
  );
  return { reveal: allowed ? reveal : undefined, dialog };
}
