import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { createContext, useContext, useLayoutEffect, useState, type Ref } from 'react';
import { View, type ViewProps } from 'react-native';

import { useLatestCallback } from '@/common/use-latest-callback';
import { useSettled } from '@/common/use-settled';
import { useRowOrder } from '@/platform/row-order';

import { Cover, shieldTouch } from './shield';

type KeyOf<Row> = (row: Row, index: number) => string;

type Props<Row> = FlashListProps<Row> & {
  keyExtractor: KeyOf<Row>;
  ref?: Ref<FlashListRef<Row>>;
};

/**
 * A `FlashList` that is safe against double taps. After a row was removed or inserted, the rows
 * that moved ignore taps for a moment: the second tap was meant for the row that was there before.
 * Scrolling still works, and so do the rows above.
 */
export function RowList<Row>({ data, keyExtractor, ...rest }: Props<Row>) {
  useLayoutEffect(shieldTouch, []);
  const movedFrom = useMovedFrom(data ?? noRows, keyExtractor);
  const keyAt = useLatestCallback(
    (index: number) => data?.[index] && keyExtractor(data[index], index),
  );
  return (
    <Rows value={{ movedFrom, keyAt }}>
      <FlashList {...rest} data={data} keyExtractor={keyExtractor} CellRendererComponent={Cell} />
    </Rows>
  );
}

const noRows: never[] = [];

const Rows = createContext({
  /** The first row that has just moved. */
  movedFrom: Infinity,
  keyAt: (_index: number): unknown => undefined,
});

function Cell({ children, index, ref, ...view }: ViewProps & { index: number; ref?: Ref<View> }) {
  const { movedFrom, keyAt } = useContext(Rows);
  return (
    <View {...view} ref={useRowOrder(ref, index, keyAt)}>
      {children}
      {index >= movedFrom && <Cover />}
    </View>
  );
}

/** The index of the first row that has moved. Rows appended at the end move none. */
function useMovedFrom<Row>(rows: readonly Row[], keyOf: KeyOf<Row>) {
  const [seen, setSeen] = useState({ rows, moves: 0, from: 0 });
  const settled = useSettled(seen.moves, 0);
  if (seen.rows !== rows) {
    const from = seen.rows.findIndex(
      (row, at) => at >= rows.length || keyOf(row, at) !== keyOf(rows[at], at),
    );
    const before = settled ? Infinity : seen.from;
    setSeen(
      from < 0 ? { ...seen, rows } : { rows, moves: seen.moves + 1, from: Math.min(from, before) },
    );
  }
  return settled ? Infinity : seen.from;
}
