import { featureStack } from '@/ui/feature-stack';

import type { ManagedUser } from './management/records';
import { RoleLocationScreen } from './management/role-location-screen';
import { UserListScreen } from './management/user-list-screen';

export { PointOfContact } from './contacts/contacts-screen';
export { NoticesScreen } from './notices/notices-screen';
export { Profilesettings } from './profile/profile-screen';

type RoleOf = { selectedUser: ManagedUser; roleKey: string };

declare module '@/common/navigation' {
  interface Routes {
    manageuser: undefined;
    /** The areas in which a user works, at one level or at all of them. */
    roleLocation: RoleOf;
  }
}

export const ManageUser = featureStack(
  { manageuser: UserListScreen, roleLocation: RoleLocationScreen },
  { roleLocation: ({ selectedUser }: Partial<RoleOf>) => selectedUser?.id },
);
