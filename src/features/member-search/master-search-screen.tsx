import { useSession } from '@/session/context';
import { HeaderComponent } from '@/ui/headers';
import { PrimaryView } from '@/ui/screen';

import { useMemberSearches } from './use-member-searches';

type Props = { route?: { params?: { memName?: string } } };

/** Finds any member of the registry. Each tab that the user has is another way to search. */
export function MastersearchScreen({ route }: Props) {
  const { loadMenuTabs } = useSession();
  const { chips, box, body } = useMemberSearches({
    tabs: loadMenuTabs('Master Search', 0),
    name: route?.params?.memName,
  });
  return (
    <PrimaryView>
      <HeaderComponent title="Master search" chips={chips}>
        {box}
      </HeaderComponent>
      {body}
    </PrimaryView>
  );
}
