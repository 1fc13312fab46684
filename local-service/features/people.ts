import { areaOf } from '../areas';
import { hasWord } from '../lists';
import { surnames } from '../names';
import type { Call, Operations } from '../operation';
import { staffIn } from '../shared/staff';
import type { Store } from '../store';
import type { Level, User } from '../users';

const workersCalled = (store: Store, text: string) =>
  store.workers.filter(({ name }) => hasWord(name, text));

const isApproved = ({ pending }: User) => pending !== 'approval';

const staffOf =
  (level: Level, isOffered: (worker: User, user: User) => boolean = () => true) =>
  ({ store, user, query }: Call) => ({
    data: staffIn(store, level, areaOf(query))
      .filter((worker) => isOffered(worker, user))
      .map(({ id, email, profile }) => ({
        id,
        first_name: profile.first_name,
        last_name: profile.last_name,
        email_id: email,
      })),
  });

export const peopleOperations: Operations = {
  'GET v2/ritwiks/:searchString': ({ store, path }) => ({
    data: workersCalled(store, path.searchString).map((worker) => ({
      wfn: worker.name,
      rc: worker.code,
      pt: worker.type,
      st: worker.state,
      dst: worker.district,
    })),
  }),
  'GET v1/ritwiks/:searchString': ({ store, path }) => ({
    data: workersCalled(store, path.searchString).map((worker) => ({
      dwd_worker_name: worker.name,
      dwd_ritwik_code: worker.code,
      dwd_state_name: worker.state,
      dwd_district_name: worker.district,
    })),
  }),
  'GET v1/workers/:searchWK': ({ store, path }) => ({
    data: workersCalled(store, path.searchWK).map(({ name, code, type, ...place }) => ({
      fullName: name,
      ritwikCode: code,
      workerType: type,
      ...place,
    })),
  }),
  'GET v1/member/surnames': ({ query }) => ({
    data: surnames.filter((surname) => hasWord(surname, query.input)),
  }),

  // Filters use this list too, and a worker may look there for his own work: so it includes him,
  // though he can't give himself a wishlist.
  'GET v1/members/fw-names': staffOf('fw', isApproved),
  'GET v1/members/fw-names-assign': staffOf(
    'fw',
    (worker, user) => isApproved(worker) && worker !== user,
  ),
  'GET v1/members/da-names': staffOf('da'),
};
