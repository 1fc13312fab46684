import { useState, type ComponentType } from 'react';

import { HorizontalChipGroup } from '@/ui/chips';

import { AreYouUpdatescreen } from './are-you-updated';
import { Globalsearch } from './global-search';
import { Keywordsearch } from './keyword-search';
import { NameSearch } from './name-search';
import { useSearchBox, type SearchBoxOptions } from './use-search-box';

type BodyProps = { onChoose?: (serial: string) => void };

const GLOBAL = 'Global Search';

/** The tabs with a search of their own; every other one shows the global search. */
const bodies: Record<string, ComponentType<BodyProps>> = {
  'Keyword Search': Keywordsearch,
  'Name Search': NameSearch,
  'Are You Updated': AreYouUpdatescreen,
};

type Options = SearchBoxOptions &
  BodyProps & {
    tabs?: readonly string[];
  };

/**
 * All ways to find a member, for a screen or a sheet to place: `chips` and `box` at the top, `body`
 * below. With `onChoose` the user picks one of the found members, by serial number.
 */
export function useMemberSearches(options: Options) {
  const { tabs = [GLOBAL, 'Keyword Search', 'Name Search'], onChoose, ...boxOptions } = options;
  const [tab, setTab] = useState(tabs[0]);
  // The state is kept here, because a tab unmounts when another one opens.
  const { box, unchanged, list } = useSearchBox(boxOptions);
  const Body = bodies[tab];
  return {
    chips: tabs.length > 0 && <HorizontalChipGroup tabs={tabs} selected={tab} onSelect={setTab} />,
    box: tab === GLOBAL && box,
    body: Body ? (
      <Body onChoose={onChoose} />
    ) : (
      <Globalsearch list={list} unchanged={unchanged} onChoose={onChoose} />
    ),
  };
}
