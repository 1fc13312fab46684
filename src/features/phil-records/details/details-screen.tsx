import { useSession } from '@/session/context';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import { AreaLine } from '@/shared-views/areas/area-line';
import type { Area } from '@/shared-views/areas/records';
import { useAreaChoice } from '@/shared-views/areas/use-area-choice';
import { HorizontalChipGroup } from '@/ui/chips';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { FilterPanel } from '@/ui/layers/filter-panel';
import { useFilter } from '@/ui/layers/use-filter';
import { useModalState } from '@/ui/layers/use-modal-state';

import { useAssigned } from '../queries';
import { areaTexts } from '../records';
import { StartScreen } from '../start-screen';
import { WishlistModal } from '../wishlists/my-wishlists';
import { useTransferRequests } from '../wishlists/queries';
import { AssignedDetails } from './assigned-list';
import { NotFound } from './not-found-list';
import { TransferRequest } from './transfer-requests';

const TITLE = 'Find details';

const REQUESTS = 'Transfer Requests';
const NOT_FOUND = 'Not Found List';

/** The records assigned or offered to the user, and those whose members nobody could find. */
export const FindDetails = () => (
  <StartScreen title={TITLE} page="Find Details">
    {(start, grant) => <Details start={start} grant={grant} />}
  </StartScreen>
);

function Details({ start, grant }: { start: Area; grant: AreaScope }) {
  const { loadMenuTabs } = useSession();
  const tabs = loadMenuTabs('Find Details', 1, 'KX 2.0');
  const filter = useFilter<Area & { tab?: string }>({ ...start, tab: tabs[0] }, () => 0);
  const { draft, edit, applied } = filter;
  const { tab, state, district } = applied.query;
  const area = { state, district };
  const isAssigned = tab !== REQUESTS && tab !== NOT_FOUND;
  const assigned = useAssigned(isAssigned ? applied : null);
  const requests = useTransferRequests(tab === REQUESTS ? applied : null);
  const wishlists = useModalState<Area>();

  const choice = useAreaChoice(draft, grant);
  const hasChoice = [choice.state, choice.district].some(({ rows = [] }) => rows.length > 1);
  const search = { ...filter.icon, path: AppImages.MasterSearch };
  const myWishlists = {
    label: 'My wishlist',
    path: AppImages.Wishlist,
    onPress: () => wishlists.show(area),
  };

  return (
    <>
      <HeaderComponent
        title={TITLE}
        icons={hasChoice && tab !== REQUESTS ? [search, myWishlists] : [myWishlists]}
        chips={
          <HorizontalChipGroup
            tabs={tabs}
            selected={tab}
            onSelect={(name) => filter.apply({ ...draft, tab: name })}
          />
        }
      >
        <AreaLine area={area} />
      </HeaderComponent>
      {isAssigned && <AssignedDetails list={assigned} area={area} />}
      {tab === REQUESTS && <TransferRequest list={requests} area={area} />}
      {tab === NOT_FOUND && <NotFound applied={applied} />}
      <FilterPanel {...filter.panel} title={tab} onClear={undefined} submitTitle="Apply filter">
        <AreaFields
          area={draft}
          onChange={edit}
          grant={grant}
          defaultDistrict="named"
          texts={areaTexts}
        />
      </FilterPanel>
      <WishlistModal {...wishlists} onFreed={assigned.renew} />
    </>
  );
}
