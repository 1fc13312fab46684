import { allCapsToTitleCase } from '@/common/text';
import { getStateCode } from '@/shared-views/areas/states';

/** The name as it was typed, but with a capital first letter. */
export const capitalized = (name?: string | null) =>
  name ? name.charAt(0).toUpperCase() + name.slice(1) : '--';

type Counted = { uiState?: string | null; uiDistrict?: string | null };

/** "WB,Nadia" */
export const areaName = ({ uiState, uiDistrict }: Counted) =>
  [getStateCode(uiState), allCapsToTitleCase(uiDistrict)].filter(Boolean).join(',');
