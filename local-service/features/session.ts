import type { Operations } from '../operation';
import { createToken } from '../protocol';
import { recordStatuses } from '../records';
import { roleLocations } from '../roles';
import { settings } from '../settings';

export const sessionOperations: Operations = {
  'GET v1/auth/refresh_token': ({ user }) => ({ data: { accessToken: createToken(user.id) } }),
  'POST v1/auth/user-loc': () => ({ message: 'Location saved' }),
  'POST v1/notification/saveFcmToken': () => ({ message: 'Device registered' }),
  'GET v1/profile': ({ user }) => ({
    data: { id: user.id, ...user.profile, roleLocationList: roleLocations(user.roles) },
  }),
  'GET v1/reports/refresh-date': () => ({
    data: Object.entries(settings()).map(([configName, date]) => ({ configName, date })),
  }),
  'GET v1/reports/statuses': () => ({
    data: recordStatuses.map((status_desc, status_code) => ({ status_code, status_desc })),
  }),
};
