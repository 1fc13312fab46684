import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { useApplied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { Trail } from '@/shared-views/areas/trail';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PrimaryButton } from '@/ui/buttons';
import { Figures } from '@/ui/figures';
import { SearchField } from '@/ui/forms/search-field';
import { AppImages } from '@/ui/icons/images';
import { PagedList } from '@/ui/paged-list';

import { fetchRitwikReport } from '../queries';
import type { RitwikReportDetail, RitwikReportPeriod } from './records';
import { useDays } from './use-days';

type Row = RitwikReportPeriod | RitwikReportDetail;

/** What a family has sent in, by financial year. A press on a year shows its days. */
export function RitwikReport() {
  const [code, setCode] = useState('');
  const { applied, apply, clear } = useApplied<string>();
  const [period, setPeriod] = useState<RitwikReportPeriod | null>(null);
  const list = usePagedList<Row, string, boolean>({
    name: 'ritwikReport',
    applied,
    load: (fc, _page, signal) => fetchRitwikReport(fc, signal),
    pageSize: Infinity,
  });
  const days = useDays(period);

  const complete = code.length === FAMILY_CODE_LENGTH;
  const canCheck = complete && (!applied || list.failure !== null);
  const rows = period ? days.shown : list.rows;

  function goBack() {
    setPeriod(null);
    days.reset();
  }

  function check() {
    if (!canCheck) return;
    Keyboard.dismiss();
    apply(code);
  }

  const form = (
    <>
      <SearchField
        label="Enter Family Code*"
        placeholder="Enter Family Code"
        keyboardType="number-pad"
        value={code}
        clean={(typed) => digits(typed, FAMILY_CODE_LENGTH)}
        onChangeText={(typed) => {
          setCode(typed);
          // The results below are stale: they belong to the former code.
          clear();
        }}
        onSearch={check}
      />
      <PrimaryButton
        title={complete ? 'Check' : 'Enter 12 digit FC'}
        busy={list.loading}
        disabled={!canCheck && !list.loading}
        onPress={check}
      />
    </>
  );
  const way = (
    <>
      <Trail
        steps={[{ label: 'FINANCIAL YEAR', to: 'years' }, { label: period?.period || '--' }]}
        onPress={goBack}
      />
      {days.chips}
    </>
  );
  return (
    <>
      <PagedList
        list={list}
        shown={period ? rows : undefined}
        refreshable={false}
        scrollToTopKey={period ? 'days' : 'years'}
        farFrom={period ? Infinity : undefined}
        keyOf={(_, index) => String(index)}
        renderItem={({ item }) => <TotalsCard row={item} onOpen={setPeriod} />}
        header={
          <View style={styles.header}>
            {period ? way : form}
            {rows.length > 0 && <Figures figures={sums(rows)} />}
          </View>
        }
        loadingText="Loading…"
        empty={list.answered && !list.info ? 'Search by any Family Code' : 'No data found'}
      />
      {days.dialog}
    </>
  );
}

const fields = ['kxTotal', 'spTotal', 'onlineTotal', 'offlineTotal'] as const;
const tiles = ['KX Total', 'SP Total', 'Online Total', 'Offline Total'];
const lines = [
  'KX Received Velmar',
  'SP Received Velmar',
  'Online Mode Submitted',
  'Offline Mode Submitted',
];

const sums = (rows: Row[]) =>
  fields.map((field, index) => ({
    label: tiles[index],
    value: rows.reduce((sum, row) => sum + Number(row[field] ?? 0), 0),
  }));

type CardProps = { row: Row; onOpen: (period: RitwikReportPeriod) => void };

function TotalsCard({ row, onOpen }: CardProps) {
  const bar =
    'details' in row
      ? { title: row.period || '--', icon: AppImages.ArrowUpRight, onPress: () => onOpen(row) }
      : { title: row.submitDate || '--' };
  return (
    <RecordCard
      bar={bar}
      rows={fields.map((field, index) => ({
        label: lines[index],
        value: row[field],
        figure: true,
      }))}
      empty="--"
    />
  );
}

const styles = StyleSheet.create({
  header: { gap: 16 },
});
