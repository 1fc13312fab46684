import { URLS } from '@/api/urls';
import { removeKeysFromObject } from '@/common/form';
import type { ScreenProps } from '@/common/navigation';
import type { CardRow } from '@/shared-views/cards/record-card';

import { FigureDetails } from './figure-details';
import { useAllRows } from './queries';
import { areaName, capitalized } from './titles';

type Text = string | number | null;

type ReachedMember = {
  memKey?: Text;
  fullName?: Text;
  guardianName?: Text;
  ritwikName?: Text;
  address?: Text;
  wishlistName?: Text;
  /** How many users have reached him. */
  usersReached?: number | null;
};

/** The defaulters whom workers have reached, or those of them who give again. */
export function ReachReportDetails({ route }: ScreenProps<'reachDetails'>) {
  const { parameters } = route.params;
  const { userName, type, start, end } = parameters;
  const list = useAllRows<ReachedMember>(URLS.fetchReachDetails, {
    ...removeKeysFromObject(parameters, ['userName', 'start', 'end']),
    pageNo: 1,
    pageSize: 10_000,
    key: type === 'REACHED' ? '' : 1,
  });
  return (
    <FigureDetails
      title={userName ? capitalized(userName) : areaName(parameters)}
      subtitle={type}
      // The figure may cover only some days, but the service lists the members of all days.
      days={start || end ? 'all' : undefined}
      list={list}
      card={card}
      nothing="No Data found"
      searchIn={['memKey', 'usersReached', 'fullName', 'guardianName', 'address', 'ritwikName']}
    />
  );
}

const card = (row: ReachedMember): CardRow[] => [
  { label: 'SL. No', value: row.memKey, copy: true },
  { label: 'Name', value: row.fullName, title: true, empty: '---' },
  { label: 'Gurdian Name', value: row.guardianName, empty: '---' },
  { label: 'Ritwik Name', value: row.ritwikName, empty: '' },
  { label: 'Address', value: row.address, empty: '' },
  { label: 'Wishlist Name', value: row.wishlistName, empty: '----' },
  { label: 'Total Users Reached', value: row.usersReached, figure: true },
];
