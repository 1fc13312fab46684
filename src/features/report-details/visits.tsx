import { URLS } from '@/api/urls';
import { removeKeysFromObject } from '@/common/form';
import type { ScreenProps } from '@/common/navigation';
import type { CardRow } from '@/shared-views/cards/record-card';

import { FigureDetails } from './figure-details';
import { usePages } from './queries';
import { areaName, capitalized } from './titles';

type Text = string | number | null;

type VisitedMember = {
  SL_NO?: Text;
  dikshyarthi_name?: Text;
  ritwiki_name?: Text;
  guardian_name?: Text;
  initiation_date?: Text;
  pin?: Text;
  permanent_address?: Text;
  wishlist_name?: Text;
};

/** The members visited in an area, or only those visited by one worker if the figure is his. */
export function VisitedReportDetails({ route }: ScreenProps<'visitdetails'>) {
  const { parameters } = route.params;
  const { userName } = parameters;
  const list = usePages<VisitedMember>(
    URLS.fetchVisitData,
    removeKeysFromObject(parameters, ['userName']),
    { idOf: ({ SL_NO }) => SL_NO ?? undefined },
  );
  return (
    <FigureDetails
      title={userName ? capitalized(userName) : areaName(parameters)}
      list={list}
      card={card}
      nothing="No parameters found"
    />
  );
}

const card = (row: VisitedMember): CardRow[] => [
  { label: 'SL No.', value: row.SL_NO, copy: 'Serial number copied' },
  { label: 'Name', value: row.dikshyarthi_name, title: true },
  { label: 'Ritwick Name', value: row.ritwiki_name },
  { label: 'Gurdian Name', value: row.guardian_name },
  { label: 'Initiation date', value: row.initiation_date },
  { label: 'Pincode', value: row.pin },
  { label: 'Address', value: row.permanent_address },
  { label: 'Wishlist name', value: row.wishlist_name },
];
