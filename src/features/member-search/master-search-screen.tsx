import { useState, type ComponentType } from 'react';

import { useSession } from '@/session/context';
import { HorizontalChipGroup } from '@/ui/chips';
import { HeaderComponent } from '@/ui/headers';
import { PrimaryView } from '@/ui/screen';

import { AreYouUpdatescreen } from './are-you-updated';
import { Globalsearch } from './global-search';
import { Keywordsearch } from './keyword-search';
import { NameSearch } from './name-search';
import { useSearchBox } from './use-search-box';

const GLOBAL = 'Global Search';

/** The tabs with a search of their own; every other one shows the global search. */
const tabBodies: Record<string, ComponentType> = {
  'Keyword Search': Keywordsearch,
  'Name Search': NameSearch,
  'Are You Updated': AreYouUpdatescreen,
};

type Props = { route?: { params?: { memName?: string } } };

/** Finds any member of the registry, in as many ways as the user has tabs. */
export function MastersearchScreen({ route }: Props) {
  const { loadMenuTabs } = useSession();
  const tabs = loadMenuTabs('Master Search', 0);
  const [tab, setTab] = useState(tabs[0]);
  // Here, because its text and rows outlive a look at another tab.
  const { box, list } = useSearchBox(route?.params?.memName);
  const Body = tabBodies[tab];
  return (
    <PrimaryView>
      <HeaderComponent
        title="Master search"
        chips={
          tabs.length > 0 && <HorizontalChipGroup tabs={tabs} selected={tab} onSelect={setTab} />
        }
      >
        {tab === GLOBAL && box}
      </HeaderComponent>
      {Body ? <Body /> : <Globalsearch list={list} />}
    </PrimaryView>
  );
}
