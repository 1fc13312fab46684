import { parseYMDToDate } from '@/common/dates';
import { PermissionsMapper } from '@/common/permission-names';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';

/** Members initiated after this day are registered in another way. Null while it isn't known. */
export const useLatestInitiationDate = () =>
  parseYMDToDate(configValue(useSession().refreshDate, PermissionsMapper.KXNF_ST_DATE));
