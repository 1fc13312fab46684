import { Trail } from '@/shared-views/areas/trail';
import { trailTo } from '@/shared-views/areas/trail-to';
import { useExport } from '@/shared-views/exports/use-export';
import { HeaderComponent } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { PrimaryView } from '@/ui/screen';

import { SlipFilterPanel } from './filter-panel';
import { useTransactions } from './queries';
import { workbookOf } from './records';
import { SlipCounts } from './slip-counts';
import { Transactions } from './transactions';
import { useSlipFilter } from './use-slip-filter';
import { useSlipUpload } from './use-slip-upload';

/** Money that came by bank without a slip: from the country's counts down to each payment. */
export function SettlementSlips() {
  const filter = useSlipFilter();
  const { query } = filter.applied;
  const { area, listed } = query;
  const transactions = useTransactions(filter.applied);
  const upload = useSlipUpload(query, transactions);
  const { startExport, layers } = useExport(['xlsx'], 'Export failed');

  function print() {
    startExport?.(() => {
      if (!transactions.rows.length) {
        throw new Error('Whole Country Report cannot be exported for now');
      }
      return workbookOf(area, transactions.rows);
    });
  }
  const printIcon = { label: 'Print', path: AppImages.PrintMonitor, onPress: print };

  return (
    <PrimaryView>
      <HeaderComponent
        title="Dazuvivevi Slips"
        icons={listed && transactions.answered ? [printIcon, filter.icon] : [filter.icon]}
      >
        <Trail steps={trailTo(area, undefined, 'nothing')} onPress={filter.goBack} />
      </HeaderComponent>
      {listed ? (
        <Transactions list={transactions} upload={upload} />
      ) : (
        <SlipCounts applied={filter.applied} onDown={filter.goDown} onList={filter.list} />
      )}
      <SlipFilterPanel filter={filter} />
      {upload.dialog}
      {layers}
    </PrimaryView>
  );
}
