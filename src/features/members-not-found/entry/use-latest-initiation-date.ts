import { parseYMDToDate } from '@/common/dates';
import { PermissionsMapper } from '@/common/permission-names';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';

/** Who was initiated after this day is registered in another way; null while it isn't known. */
export const useLatestInitiationDate = () =>
  parseYMDToDate(configValue(useSession().refreshDate, PermissionsMapper.KXNF_ST_DATE));
