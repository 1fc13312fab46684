import type { ReactNode } from 'react';

import { useSession } from '@/session/context';
import type { AreaScope } from '@/session/permissions';
import type { Area } from '@/shared-views/areas/records';
import { useOwnStartArea } from '@/shared-views/areas/use-start-area';
import { HeaderComponent } from '@/ui/headers';
import { PrimaryView } from '@/ui/screen';
import { SkeletonCards } from '@/ui/skeleton';
import { StartUpData } from '@/ui/start-up-data';

type Props = {
  title: string;
  /** The page's name in the user's rights. */
  page: string;
  children: (start: Area, grant: AreaScope) => ReactNode;
};

/** A screen that begins with the records of the user's own district, once that is known. */
export function StartScreen({ title, page, children }: Props) {
  const grant = useSession().loadStateAndDistrict(page, 1, 'KX 2.0');
  const start = useOwnStartArea(grant);
  return (
    <PrimaryView>
      {start ? (
        children(start, grant)
      ) : (
        <>
          <HeaderComponent title={title} />
          <StartUpData needs={['profile']}>
            <SkeletonCards />
          </StartUpData>
        </>
      )}
    </PrimaryView>
  );
}
