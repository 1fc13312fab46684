import { useState } from 'react';

import type { Form } from '@/common/form';
import { matchPhonetically } from '@/common/match-phonetically';
import { joinNames } from '@/common/text';
import { AreYouSureModal } from '@/shared-views/family/mismatch-modal';

import { fullName, type KXNFForm } from '../records';

/**
 * Asks for confirmation if a name was edited after its person was found in the family: the link to
 * that person may be stale.
 */
export function useNameCheck({ state, setField }: Form<KXNFForm>, onSure: () => void) {
  const [asking, setAsking] = useState(false);
  const { comparedName, phlMemName, phlMemSurname } = state.data;
  const name = fullName(state.data);

  function check() {
    const isSure = name === comparedName || matchPhonetically(name, phlMemName);
    setAsking(!isSure);
    return isSure;
  }

  const question = (
    <AreYouSureModal
      open={asking}
      names={[name, joinNames(phlMemName, phlMemSurname)]}
      onClose={() => setAsking(false)}
      onContinue={() => {
        setField('comparedName', name);
        setAsking(false);
        onSure();
      }}
    />
  );
  return { check, question };
}
