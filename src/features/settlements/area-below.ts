import type { Area, RowArea } from '@/shared-views/areas/records';

/** The area one level below `at` that a row of counts is about; undefined if the row names none. */
export function areaBelow(at: Area, row: RowArea): Area | undefined {
  const level = at.district ? 'pin' : at.state ? 'district' : 'state';
  const name = row[level];
  return name ? { ...at, [level]: name } : undefined;
}
