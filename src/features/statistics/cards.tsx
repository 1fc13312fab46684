import { StyleSheet, View } from 'react-native';

import { formatNumber } from '@/common/numbers';
import { useThemeColors } from '@/common/theme';
import { CardRows, type CardRow } from '@/shared-views/cards/card-rows';
import { RecordCard } from '@/shared-views/cards/record-card';
import { columnList, type Columns } from '@/shared-views/exports/descriptor';
import { Expandable } from '@/ui/expandable';
import { AppImages } from '@/ui/icons/images';

function figureText(value: unknown, nothing?: string) {
  if (value === null || value === undefined || value === '') return nothing ?? '--';
  const number = Number(value);
  if (Number.isNaN(number)) return String(value);
  return (number === 0 && nothing) || formatNumber(number);
}

type Look<Row> = {
  /** The text for a 0 and for a missing figure, in reports where both mean the same. */
  nothing?: '--' | '0';
  /** Ready texts, for figures that the report formats itself. */
  texts?: { [Field in keyof Row]?: string | number | false };
  /** Gives the press handler of a figure, if there are details behind it. */
  open?: (field: keyof Row) => (() => void) | undefined;
};

/** The lines of a card: each figure under its label. */
export const figures = <Row extends object>(
  row: Row,
  labels: Columns<Row>,
  { nothing, texts, open }: Look<Row> = {},
): CardRow[] =>
  columnList(labels).map(([field, label]) => ({
    label,
    figure: true,
    value: texts?.[field] || figureText(row[field], nothing),
    onPress: open?.(field),
  }));

type AreaProps = {
  /** The area's name; a PIN code may be a number. */
  title: string | number;
  /** Opens the areas below, or the details. */
  onPress?: () => void;
  rows: CardRow[];
};

/** The figures of one area, or of one worker. */
export const AreaCard = ({ title, onPress, rows }: AreaProps) => (
  <RecordCard
    bar={{ title: String(title), onPress, icon: onPress && AppImages.ArrowUpRight }}
    rows={rows}
    empty="--"
  />
);

type UserProps = {
  name?: string | null;
  /** Below the name: e-mail address, contact number. */
  about: (string | null | undefined)[];
  totals?: CardRow[];
  /** The figures of each PIN code. */
  entries: CardRow[][];
  startsOpen?: boolean;
  collapsible?: boolean;
};

/** What one user did, PIN code by PIN code. */
export function UserCard({ name, about, totals, entries, startsOpen, collapsible }: UserProps) {
  const { borderColor } = useThemeColors();
  return (
    <View role="article" style={styles.card}>
      <Expandable
        title={name || '--'}
        subtitles={about.map((text) => text || '--')}
        summary={
          totals && (
            <View style={styles.lines}>
              <CardRows rows={totals} />
            </View>
          )
        }
        startsOpen={startsOpen}
        collapsible={collapsible}
      >
        {entries.map((rows, index) => (
          <View key={index} style={[styles.lines, index > 0 && styles.next, { borderColor }]}>
            <CardRows rows={rows} empty="--" />
          </View>
        ))}
      </Expandable>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: 16 },
  lines: { padding: 12, gap: 16 },
  next: { borderTopWidth: 1 },
});
