import { useState } from 'react';

import { matchPhonetically } from '@/common/match-phonetically';
import { toastRef } from '@/common/toast';
import type { FamilyCodeMember } from '@/session/records';

import { AreYouSureModal } from '../family-code-modal';

const NEVER_OFFERED =
  'This person has never deposited ishtraviti so the member couldn’t\u00a0be\u00a0updated';

type Options = {
  /** Who must be found in the family. */
  name: string | null | undefined;
  /** There is no doubt about the person, or none any more. */
  onSure: (person: FamilyCodeMember) => void;
  /** Without the date of an offering nobody knows whether there was one: that is no reason to refuse. */
  undated?: boolean;
};

/**
 * Takes a person of a family for a member. Who has never made an offering is refused, and who is
 * called otherwise is asked about: draw `question`.
 */
export function usePersonCheck({ name, onSure, undated = false }: Options) {
  const [doubt, setDoubt] = useState<{ person: FamilyCodeMember; asked: boolean }>();
  const stop = () => setDoubt((current) => current && { ...current, asked: false });

  function check(person: FamilyCodeMember, chosen?: FamilyCodeMember | null) {
    const last = person.mem_last_transaction_date;
    const hasNever = last == null || last === '' ? !undated : String(last) === '0';
    if (hasNever) {
      toastRef.current?.show({ type: 'error', text: NEVER_OFFERED, duration: 2000 });
      return;
    }
    // In place of another one of the same family the surname helps to tell them apart.
    const called = chosen?.mem_surname ? nameOf(person) : person.mem_name;
    if (matchPhonetically(name, called)) onSure(person);
    else setDoubt({ person, asked: true });
  }

  const question = (
    <AreYouSureModal
      open={doubt?.asked ?? false}
      names={[name ?? '', doubt ? nameOf(doubt.person) : '']}
      onClose={stop}
      onContinue={() => {
        if (doubt) onSure(doubt.person);
        stop();
      }}
    />
  );
  return { check, stop, question };
}

/** A person's name and surname, as far as the offerings know them. */
export const nameOf = ({ mem_name, mem_surname }: FamilyCodeMember) =>
  [mem_name, mem_surname].filter(Boolean).join(' ');
