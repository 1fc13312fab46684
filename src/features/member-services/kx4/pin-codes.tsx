import { areaRows } from '@/shared-views/areas/area-rows';
import type { Area } from '@/shared-views/areas/records';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';

import { usePinCodes } from './queries';

type Props = {
  area: Area;
  /** False while the user has still to choose the area. */
  isAsked: boolean;
  onOpen: (pin: string) => void;
};

/** The PIN codes of a district; each leads to its members. */
export function PinCodes({ area, isAsked, onOpen }: Props) {
  const { state, district } = area;
  const list = usePinCodes(
    isAsked && state && district ? { query: { state, district }, turn: 0 } : null,
  );
  return (
    <PagedList
      list={list}
      refreshable={false}
      rowHeight={130}
      keyOf={(pin) => pin}
      empty={list.answered ? undefined : 'Choose the district in the filter and press “Submit”'}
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
