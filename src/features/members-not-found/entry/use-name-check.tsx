import { useState } from 'react';

import type { Form } from '@/common/form';
import { matchPhonetically } from '@/common/match-phonetically';
import { joinNames } from '@/common/text';
import { AreYouSureModal } from '@/shared-views/family/mismatch-modal';

import { fullName, type KXNFForm } from '../records';

/**
 * Compares a name that was changed since its bearer was found in his family with the person who was
 * found: he may be somebody else by now. Who agrees to the difference goes on.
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
