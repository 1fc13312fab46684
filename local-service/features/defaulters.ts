import type { Operations } from '../operation';
import { findMember, markDeceased } from '../shared/members';
import { reachMember } from '../shared/reaches';

export const defaultersOperations: Operations = {
  'POST v1/touchlist/new': ({ store, user, body }) => {
    reachMember(store, user, body.memKey, body);
    return { message: 'Added to reach list' };
  },
  'POST v1/update/member/memstatus/:memKey': ({ store, path }) => {
    markDeceased(findMember(store, path.memKey));
    return { message: 'Member marked as deceased' };
  },
  'GET v1/members/member-contact': ({ store, query }) => ({
    data: { value: findMember(store, query.memKey).contactNumber },
  }),
};
