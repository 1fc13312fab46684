import { useAction } from '@/api/use-action';
import { useSession } from '@/session/context';
import { exportReport } from '@/shared-views/exports/export-report';
import { PremiumLoader } from '@/ui/layers/full-screen-loader';

import { fetchAllOblates, type RegisterQuery } from '../queries';
import { lineOf } from './records';

const columns = {
  serial: 'SL. No.',
  name: 'Dikshyarthi name',
  guardian: 'Guardian name',
  initiation: 'Initiation date',
  pin: 'Pincode',
  address: 'Address',
};

/** Shares all oblates of a query as one PDF: draw `loader` in the screen. */
export function useRegisterPdf() {
  const { userInfo } = useSession();
  const { run, busy } = useAction(async (query: RegisterQuery) => {
    const rows = await fetchAllOblates(query);
    if (!rows.length) throw new Error('No data provided');
    await exportReport(
      {
        title: 'OBLATE REGISTER',
        columns,
        rows: rows.map(lineOf),
        fileName: `${userInfo?.first_name}_Oblates_${Date.now()}`,
        undated: true,
      },
      'pdf',
    );
  });
  return { run, loader: <PremiumLoader open={busy} title="Fetching" /> };
}
