import type { Area, RowArea } from '@/shared-views/areas/records';

/** The area one level below that a count is about; nothing when the row doesn't name it. */
export function areaBelow(at: Area, row: RowArea): Area | undefined {
  const level = at.district ? 'pin' : at.state ? 'district' : 'state';
  const name = row[level];
  return name ? { ...at, [level]: name } : undefined;
}
