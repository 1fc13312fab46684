import { URLS } from '@/api/urls';
import { formatDate } from '@/common/dates';
import { compactObject } from '@/common/form';
import { trimmed } from '@/common/text';

import { ALL, type Report, type UserStatus } from '../records';
import { AreaCard, figures } from '../cards';

/** The number of workers in an area, or one user. */
type UserLoginRow = {
  country?: string;
  state?: string;
  district?: string;
  totalActiveWorkers?: number;
  totalInactiveWorkers?: number;
  userName?: string;
  email?: string;
  lastLoginDate?: string;
  family_code?: string;
  roleName?: string;
  WorkerStatus?: string;
};

const counts: Record<string, UserStatus> = {
  totalActiveWorkers: 'active',
  totalInactiveWorkers: 'inactive',
};

const notAll = (place?: string) => (place === ALL ? undefined : place);

export const userLogins: Report<UserLoginRow> = {
  url: URLS.activityReport,
  query({ at, way, filter, userStatus }) {
    const roleTypes = filter.roles;
    if (at.allCountries) return { cumulative: true, roleTypes };
    const { state, district } = at;
    if (!state) {
      return { cumulative: way === 'down' || way === 'applied' ? false : undefined, roleTypes };
    }
    const area = { uiState: notAll(state), uiDistrict: notAll(district) };
    if (state === ALL || district === ALL) {
      return { ...area, showUsers: true, userStatus, roleTypes };
    }
    const { userName, email } = filter;
    // The typed name and e-mail address stay in the filter, but only count once it is applied.
    const person = way === 'applied' && district && compactObject(trimmed({ userName, email }));
    return { ...area, ...person, userStatus, roleTypes };
  },
  card(row, { goDown }) {
    const { userName, country, state, district } = row;
    if (userName) {
      return (
        <AreaCard
          title={userName}
          rows={[
            { label: 'Email', value: row.email },
            { label: 'Last Login Date', value: formatDate(row.lastLoginDate) },
            { label: 'Family code', value: row.family_code },
            { label: 'Role Type', value: row.roleName },
            { label: 'Status', value: row.WorkerStatus },
          ]}
        />
      );
    }
    const opensUsers = district || state === ALL;
    return (
      <AreaCard
        title={district || state || country || '--'}
        onPress={() => goDown({ state, district })}
        rows={figures(
          row,
          {
            totalActiveWorkers: 'Total Active Workers',
            totalInactiveWorkers: 'Total Inactive Workers',
          },
          {
            nothing: '--',
            open: (field) =>
              opensUsers ? () => goDown({ state, district }, counts[field]) : undefined,
          },
        )}
      />
    );
  },
  lines: 2,
  filter: {
    fields: (_, { district }) => (district ? ['person', 'roles'] : ['roles']),
    holds: ({ roles }) => roles.length > 0,
  },
};
