import { dialCall } from '@/common/device';
import { withoutPlus91 } from '@/common/numbers';
import { RecordCard } from '@/shared-views/cards/record-card';

import { fullName, is, type ManagedUser } from './records';
import { RoleBadges } from './role-badges';

type Props = {
  item: ManagedUser;
  /** Opens one of the user's levels. */
  onRole: (user: ManagedUser, level: string) => void;
};

/** One user with what he may do where. */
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
        value: is(item.verified, 1) ? 'Active' : 'In-active',
        mark: is(item.verified, 1) ? 'check' : 'alert',
        critical: is(item.verified, 0),
      },
      {
        label: 'Privilege',
        value: is(item.blocked, 0) ? 'Unblock' : 'Blocked',
        critical: is(item.blocked, 1),
      },
    ]}
  >
    <RoleBadges user={item} onPress={(level) => onRole(item, level)} />
  </RecordCard>
);
