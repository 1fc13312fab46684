import { PagedList } from '@/ui/paged-list';

import { RenderDefaulter } from './defaulter-cards';
import type { TabProps } from './defaulters-tab';
import { idOfRow } from './records';

/** The members who give again after they were reached. */
export const RestoredTab = ({ list, onFamily }: TabProps) => (
  <PagedList
    list={list}
    rowHeight={360}
    keepsPlace="renewed"
    keyOf={idOfRow}
    renderItem={({ item }) => <RenderDefaulter member={item} onFamily={onFamily} />}
  />
);
