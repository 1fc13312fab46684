import { matchPhonetically } from '@/common/match-phonetically';
import { showError } from '@/common/toast';
import type { FamilyCodeMember } from '@/session/records';
import { useModalState } from '@/ui/layers/use-modal-state';

import { nameOf } from './family-members';
import { AreYouSureModal } from './mismatch-modal';

const NEVER_OFFERED =
  'This person has never deposited ishtraviti so the member couldn’t\u00a0be\u00a0updated';

function hasNeverOffered({ mem_last_transaction_date: last }: FamilyCodeMember, forVisit: boolean) {
  const isMissing = last == null || last === '';
  return isMissing ? !forVisit : String(last) === '0';
}

type Options = {
  /** The name of the person to be found in the family. */
  name: string | null | undefined;
  /** Runs once there is no doubt about the person: at once, or after the question. */
  onSure: (person: FamilyCodeMember) => void;
  /** For a visit, a person without a date of the last offering is accepted, too. */
  forVisit?: boolean;
};

/**
 * Checks whether a person of a family can be the member. It refuses one who has never made an
 * offering, and asks about one whose first name differs, as the whole family has the surname: draw
 * `question`. Call `forget` when the family code changes: the person in question is stale.
 */
export function usePersonCheck({ name, onSure, forVisit = false }: Options) {
  const { subject: doubtful, open, show, close } = useModalState<FamilyCodeMember>();

  function check(person: FamilyCodeMember) {
    if (hasNeverOffered(person, forVisit)) return showError(NEVER_OFFERED);
    if (matchPhonetically(name, person.mem_name)) return onSure(person);
    show(person);
  }

  const question = (
    <AreYouSureModal
      open={open}
      names={[name ?? '', doubtful ? nameOf(doubtful) : '']}
      onClose={close}
      onContinue={() => {
        if (doubtful) onSure(doubtful);
        close();
      }}
    />
  );
  return { check, forget: close, question };
}
