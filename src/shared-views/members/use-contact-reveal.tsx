import { useQuery } from '@tanstack/react-query';

import { useApplied } from '@/api/use-applied';
import { useModalState } from '@/ui/layers/use-modal-state';

import { ViewContactModal } from './contact-modal';
import { privacyNotice, type ContactNotice } from './contact-notices';

type Stored = string | number | null | undefined;

type Options<Member> = {
  /** The user has the right to see this number. */
  allowed: boolean;
  /** Asks for the number, or several, once the user has agreed to the notice. */
  numberOf: (member: Member, signal: AbortSignal) => Promise<Stored | Stored[]>;
  /** What the user agrees to; one of `contact-notices`. */
  notice?: ContactNotice;
};

/** A 0 or an empty text stands for "none". */
const textOf = (number: Stored) =>
  Number(number) === 0 ? null : String(number ?? '').trim() || null;

/**
 * Shows a member's phone number after a question about privacy: draw `dialog` in the screen.
 * `reveal` is undefined for users without the right. A stale response never shows for another
 * member.
 */
export function useContactReveal<Member>(options: Options<Member>) {
  const { allowed, numberOf, notice = privacyNotice } = options;
  const { subject: member, open, show, close } = useModalState<Member>();
  const { applied: agreed, apply: agree, clear } = useApplied<Member>();
  const { data: numbers, isError } = useQuery({
    queryKey: ['contactNumber', agreed],
    queryFn: async ({ signal }) => [await numberOf(agreed!.query, signal)].flat().map(textOf),
    enabled: agreed !== null,
  });

  function reveal(chosen: Member) {
    clear();
    show(chosen);
  }

  const dialog = (
    <ViewContactModal
      open={open && !isError}
      onClose={close}
      notice={notice}
      agreed={agreed !== null}
      onAgree={() => member && agree(member)}
      numbers={numbers}
    />
  );
  return { reveal: allowed ? reveal : undefined, dialog };
}
