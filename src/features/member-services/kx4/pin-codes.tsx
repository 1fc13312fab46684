import { areaRows } from '@/shared-views/areas/area-rows';
import type { Area } from '@/shared-views/areas/records';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';

import { usePinCodes } from './queries';

type Props = {
  area: Area;
  /**
   * The turn of the applied filter. Undefined while the user has yet to choose the area: no request
   * is sent then.
   */
  turn?: number;
  onOpen: (pin: string) => void;
};

/** The PIN codes of a district; each leads to its members. */
export function PinCodes({ area, turn, onOpen }: Props) {
  const { state, district } = area;
  const list = usePinCodes(
    turn !== undefined && state && district ? { query: { state, district }, turn } : null,
  );
  return (
    <PagedList
      list={list}
      refreshable={false}
      rowHeight={130}
      keyOf={(pin) => pin}
      empty={list.answered ? undefined : 'Open the filter and press “Submit”'}
      renderItem={({ item: pin }) => (
        <RecordCard
          rows={[
            ...areaRows({ state, district }),
            { label: 'Pincode', value: pin, onPress: () => onOpen(pin) },
          ]}
        />
      )}
    />
  );
}
