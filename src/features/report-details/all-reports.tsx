import { URLS } from '@/api/urls';
import { compactObject } from '@/common/form';
import type { ScreenProps } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import type { CardRow } from '@/shared-views/cards/record-card';

import { FigureDetails } from './figure-details';
import { usePages } from './queries';
import { capitalized } from './titles';

type Text = string | number | null;

type DatumMember = {
  SL_NO?: Text;
  dikshyatri_name?: Text;
  guardian_name?: Text;
  ritwiki_name?: Text;
  contactnumber?: Text;
  permanentaddressline1?: Text;
  permanent_address?: Text;
  /** The landmark. */
  presentaddressline2?: Text;
  permanentpin?: Text;
  pin?: Text;
};

const PAGE = 200;

/** The active, inactive or stagnant members of an area. */
export function AllReportsDetailsView({ route }: ScreenProps<'Details'>) {
  const { data, permissions } = route.params;
  const { status, uiState, uiDistrict, pincode } = data;
  const list = usePages<DatumMember>(
    URLS.fetchPrintMembers,
    // Without a status the service gives the stagnant ones.
    compactObject({ ...data, status: status === 'stagnant' ? null : status, pageSize: PAGE }),
    { pageSize: PAGE, idOf: ({ SL_NO }) => SL_NO ?? undefined },
  );
  const mayPrint = permissions.includes(PermissionsMapper.CAN_PRINT_DATUM);
  const area = [uiState, uiDistrict, pincode && `(${pincode})`].filter(Boolean).join(', ');
  return (
    <FigureDetails
      title={`${capitalized(status)} Datum`}
      list={list}
      card={card}
      paper={
        mayPrint && (uiDistrict || pincode)
          ? { ...table, title: area, fileName: `${uiState ?? 'Report'}_${uiDistrict ?? 'Details'}` }
          : undefined
      }
    />
  );
}

const card = (row: DatumMember): CardRow[] => [
  { label: 'SL. No', value: row.SL_NO, copy: true },
  { label: 'Name', value: row.dikshyatri_name, title: true },
  { label: 'Guardian Name', value: row.guardian_name },
  { label: 'Ritwick Name', value: row.ritwiki_name },
  { label: 'Contact ', value: row.contactnumber, when: Boolean(row.contactnumber) },
  { label: 'Address', value: row.permanentaddressline1 || row.permanent_address },
  { label: 'Landmark', value: row.presentaddressline2, when: Boolean(row.presentaddressline2) },
  { label: 'Pincode', value: row.permanentpin || row.pin },
];

const table = {
  columns: {
    SL_NO: 'SL No',
    dikshyatri_name: 'Name',
    ritwiki_name: 'Ritwick Name',
    guardian_name: 'Guardian Name',
    permanent_address: 'Address',
  },
  undated: true,
  styles: `
h1 { font-size: 1.5em; text-transform: none; text-decoration: none }
th, td { border-color: #999; font-size: 11px }`,
};
