import { URLS } from '@/api/urls';
import { PermissionsMapper } from '@/common/permission-names';
import { uiArea } from '@/shared-views/areas/records';

import { AreaCard, figures } from '../cards';
import { behind } from '../detail-screens';
import type { Report } from '../records';
import { areaCounts, memberFigures, reviewFigures, type AreaCounts } from './all-reports';

/** A worker with rejected corrections. */
type WorkerRejections = {
  user_name?: string | null;
  userId?: string | number;
  state_name?: string;
  district_name?: string;
};

export const rejections: Report<AreaCounts & WorkerRejections> = {
  url: ({ at }) => (at.district ? URLS.userRejectionsReport : areaCounts.url),
  query: (asked) => (asked.at.district ? uiArea(asked.at) : areaCounts.query(asked)),
  rowsOf: (rows, { at: { state, district } }) =>
    district ? rows.map((row) => ({ ...row, state_name: state, district_name: district })) : rows,
  card(row, { at, goDown, rightsIn }) {
    const { state, district, user_name: name } = row;
    if (!name) {
      return (
        <AreaCard
          title={district || state || 'INDIA'}
          onPress={() => goDown({ state, district })}
          rows={figures(row, { ...memberFigures, ...reviewFigures })}
        />
      );
    }
    const maySee = rightsIn(at).includes(PermissionsMapper.CAN_ACCESS_REJECTION_DETAILS);
    return (
      <AreaCard
        title={name}
        onPress={maySee ? behind('rejectionDetails', { data: row }) : undefined}
        rows={[
          { label: 'State name', value: row.state_name },
          { label: 'District name', value: row.district_name },
          ...figures(row, { da_rejected: 'DA rejected count', su_rejected: 'SU rejected count' }),
        ]}
      />
    );
  },
  lines: 9,
};
