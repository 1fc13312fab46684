import { useState } from 'react';

import { PermissionsMapper } from '@/common/permission-names';
import { useSession } from '@/session/context';
import { FamilyCheck, useFamilyCheck } from '@/shared-views/family/family-check';
import { fetchFamilyUpdateStatus } from '@/shared-views/family/fetch-family-update-status';
import { FCdetailsRender } from '@/shared-views/members/family-status-card';
import type { FamilyUpdateStatus } from '@/shared-views/members/records';
import { useContactReveal } from '@/shared-views/members/use-contact-reveal';
import { useMemberDetails } from '@/shared-views/members/use-member-details';

import { fetchContactNumber } from './queries';

const load = async (familyCode: string, signal: AbortSignal) => ({
  data: (await fetchFamilyUpdateStatus(familyCode, signal)) ?? [],
});

/** Shows how far the records of a whole family have been updated. */
export function AreYouUpdatescreen() {
  const check = useFamilyCheck(load);
  const details = useDetailsWithContact();
  return (
    <FamilyCheck
      check={check}
      renderMember={(person, index) => (
        <FCdetailsRender
          key={index}
          person={person}
          loading={person.mk !== undefined && person.mk === details.loadingSerial}
          onMore={details.show}
        />
      )}
    >
      {details.layers}
    </FamilyCheck>
  );
}

/** A family member's full record, with his number if the user may see numbers in that district. */
function useDetailsWithContact() {
  const { getGlobalPermissionFromPage } = useSession();
  const [{ st, dn }, setPlace] = useState<FamilyUpdateStatus>({});
  const rights = getGlobalPermissionFromPage('Are You Updated', 1, 'Master Search', st, dn);
  const contact = useContactReveal({
    allowed: rights.includes(PermissionsMapper.CAN_ACCESS_CONTACT),
    numberOf: fetchContactNumber,
  });
  const details = useMemberDetails({ showUpdatedBy: true, onContact: contact.reveal });

  function show(person: FamilyUpdateStatus) {
    setPlace(person);
    details.show({ serial: person.mk ?? '', state: person.st });
  }

  return {
    show,
    loadingSerial: details.loadingSerial,
    layers: (
      <>
        {details.sheet}
        {contact.dialog}
      </>
    ),
  };
}
