import { PermissionsMapper } from '@/common/permission-names';
import { responsibilityNotice } from '@/shared-views/members/contact-notices';
import { useContactReveal } from '@/shared-views/members/use-contact-reveal';

import { fetchContact } from './queries';

/** Shows a defaulter's number to users who may see it. */
export const useContact = (rights: string[]) =>
  useContactReveal({
    allowed: rights.includes(PermissionsMapper.CAN_ACCESS_CONTACT),
    numberOf: fetchContact,
    notice: responsibilityNotice,
  });
