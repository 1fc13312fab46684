import { compactObject } from '@/common/form';
import type { WishlistContributor } from '@/shared-views/wishlists/items';
import { computeBadgeCount } from '@/ui/layers/use-filter';

import { wishlistKinds, type WishlistKind } from '../records';

/** Which members of a wishlist are shown. */
export type ItemFilter = {
  kind: WishlistKind;
  address: string;
  memKeyFilter: string;
  contributor?: WishlistContributor;
  /** Whether members were reached or visited, depending on their `kind`: 1 if so, 0 if not. */
  status?: 0 | 1;
};

export const noFilter: ItemFilter = { kind: 'all', address: '', memKeyFilter: '' };

export const countFilters = (filter: ItemFilter) =>
  computeBadgeCount({ ...filter, kind: filter.kind === 'all' ? null : filter.kind });

type Status = { title: string; value: 0 | 1 };

const reached: Status[] = [
  { title: 'Not Reached', value: 0 },
  { title: 'Reached', value: 1 },
];
const visited: Status[] = [
  { title: 'Not Visited', value: 0 },
  { title: 'Visited', value: 1 },
];

/** The statuses by which the members of a kind can be filtered. */
export const statusesOf: Partial<Record<WishlistKind, Status[]>> = {
  defaulter: reached,
  not_updated: visited,
};

export function queryOf({ kind, address, memKeyFilter, contributor, status }: ItemFilter) {
  const statusName = kind === 'defaulter' ? 'isReached' : 'isVisited';
  return compactObject({
    ...wishlistKinds[kind].query,
    address: address.trim(),
    memKeyFilter,
    userId: contributor?.userId,
    [statusName]: status,
  });
}
