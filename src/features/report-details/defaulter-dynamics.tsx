import { URLS } from '@/api/urls';
import { removeKeysFromObject } from '@/common/form';
import type { ScreenProps } from '@/common/navigation';
import { allCapsToTitleCase } from '@/common/text';
import { getStateCode } from '@/shared-views/areas/states';
import type { CardRow } from '@/shared-views/cards/record-card';

import { FigureDetails } from './figure-details';
import { usePages } from './queries';
import { areaName } from './titles';

type Text = string | number | null;

type ChangedDefaulter = {
  memKey?: Text;
  memberName?: Text;
  guardianName?: Text;
  ritwikName?: Text;
  address?: Text;
  familyCode?: Text;
  lastIstavrityDate?: Text;
  contact?: Text;
  updatedBy?: Text;
};

/** The service's numbers for the types of change. */
const keys = { 'NEW ADDED': 0, CLEARED: 1, 'PHIL CLEARED': 2, 'INACTIVE/RESET CLEARED': 3 };

/** Who became a defaulter between two days, or ceased to be one. */
export function DynamicReportDetails({ route }: ScreenProps<'dynamicReportDetails'>) {
  const { parameters } = route.params;
  const { uiState, uiDistrict, pincode, type, start = '', end = '', isPrint } = parameters;
  const list = usePages<ChangedDefaulter>(
    URLS.fetchDefDynamictDetails,
    { ...removeKeysFromObject(parameters, ['type']), pageSize: 10_000, key: keys[type] ?? '' },
    // A page with a single row is the last one.
    { pageSize: 2 },
  );
  const area = [getStateCode(uiState), allCapsToTitleCase(uiDistrict), pincode].join(', ');
  return (
    <FigureDetails
      title={areaName(parameters)}
      subtitle={type}
      // Even the figure of a single day opens the list of the whole period.
      days={{ start, end }}
      list={list}
      card={card}
      nothing="No Data found"
      searchIn={
        isPrint ? ['memKey', 'memberName', 'guardianName', 'address', 'ritwikName'] : undefined
      }
      paper={
        isPrint
          ? { title: `Dynamic Report (${area}) | (${start} - ${end}) - ${type}`, columns }
          : undefined
      }
    />
  );
}

const NONE = '----';

const card = (row: ChangedDefaulter): CardRow[] => [
  { label: 'SL. No', value: row.memKey, copy: true, empty: NONE },
  { label: 'Name', value: row.memberName, title: true, empty: '---' },
  { label: 'Gurdian Name', value: row.guardianName, empty: '---' },
  { label: 'Ritwik Name', value: row.ritwikName, empty: NONE },
  { label: 'Address', value: row.address, empty: NONE },
  { label: 'Family Code', value: row.familyCode, empty: NONE },
  { label: 'Last IV Date', value: row.lastIstavrityDate, empty: NONE },
  { label: 'Contact No.', value: row.contact, empty: NONE },
  { label: 'Updated By', value: row.updatedBy, empty: NONE },
];

const columns = {
  memKey: 'KX Serial Number',
  memberName: 'Member Name',
  guardianName: 'Guardian Name',
  ritwikName: 'Ritwik Name',
  familyCode: 'Family Code',
  address: 'Address',
  lastIstavrityDate: 'Last Istavrity Date',
  updatedBy: 'Updated By',
};
