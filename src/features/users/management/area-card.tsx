import { RecordCard } from '@/shared-views/cards/record-card';
import { AppImages } from '@/ui/icons/images';

import { isWholeArea, type RoleArea } from '../records';

type Props = {
  item: RoleArea;
  editPress: (area: RoleArea) => void;
  deletePress: (area: RoleArea) => void;
};

const orAll = (name: string | null) => (isWholeArea(name) ? 'All' : name);

/** One area in which a user works at some level. */
export const LocationAreaDetails = ({ item, editPress, deletePress }: Props) => (
  <RecordCard
    rows={[
      { label: 'Country', value: item.durlm_country },
      { label: 'State', value: orAll(item.durlm_state) },
      { label: 'District', value: orAll(item.durlm_district) },
      { label: 'Role name', value: item.drm_role_name },
    ]}
    actions={[
      { title: 'Edit', icon: AppImages.pencil, onPress: () => editPress(item) },
      {
        title: 'Delete',
        icon: AppImages.deleteBin2,
        critical: true,
        onPress: () => deletePress(item),
      },
    ]}
  />
);
