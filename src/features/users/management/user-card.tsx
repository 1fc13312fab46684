import { dialCall } from '@/common/device';
import { withoutPlus91 } from '@/common/numbers';
import { RecordCard } from '@/shared-views/cards/record-card';

import { flagIs, fullName, type ManagedUser } from './records';
import { RoleBadges } from './role-badges';

type Props = {
  item: ManagedUser;
  onRole: (user: ManagedUser, level: string) => void;
};

/** One user, with the levels at which he works. */
export const Userlists = ({ item, onRole }: Props) => (
  <RecordCard
    empty="---"
    rows={[
      { label: 'Name', value: fullName(item), title: true },
      { label: 'Email address', value: item.email_id },
      {
        label: 'Contact',
        value: withoutPlus91(item.contact_number),
        onPress: () => dialCall(item.contact_number),
      },
      { label: 'District', value: item.district_name },
      {
        label: 'Status',
        value: flagIs(item.verified, 1) ? 'Active' : 'In-active',
        mark: flagIs(item.verified, 1) ? 'check' : 'alert',
        critical: flagIs(item.verified, 0),
      },
      {
        label: 'Privilege',
        value: flagIs(item.blocked, 0) ? 'Unblock' : 'Blocked',
        critical: flagIs(item.blocked, 1),
      },
    ]}
  >
    <RoleBadges user={item} onPress={(level) => onRole(item, level)} />
  </RecordCard>
);
