import type { Applied } from '@/api/use-applied';
import type { Area } from '@/shared-views/areas/records';
import { useFamilySheet } from '@/shared-views/family/use-family-sheet';
import { PagedList } from '@/ui/paged-list';

import { useNotFound } from '../queries';
import { DataRender } from '../record-card';

/** The records of an area whose members nobody could find. */
export function NotFound({ applied }: { applied: Applied<Area> }) {
  const list = useNotFound(applied);
  const family = useFamilySheet();
  return (
    <>
      <PagedList
        list={list}
        keyOf={({ id }) => String(id)}
        renderItem={({ item }) => (
          <DataRender record={item} list="details" onFamily={family.show} />
        )}
      />
      {family.sheet}
    </>
  );
}
