import { defaultersOperations } from './features/defaulters';
import { documentOperations } from './features/documents';
import { memberServicesOperations } from './features/member-services';
import { memberSearchOperations } from './features/member-search';
import { memberUpdateOperations } from './features/member-update';
import { peopleOperations } from './features/people';
import { membersNotFoundOperations } from './features/members-not-found';
import { mergesOperations } from './features/merges';
import { oblateRegisterOperations } from './features/oblate-register';
import { philRecordsOperations } from './features/phil-records';
import { placeOperations } from './features/places';
import { reportDetailsOperations } from './features/report-details';
import { reviewOperations } from './features/review';
import { sessionOperations } from './features/session';
import { settlementsOperations } from './features/settlements';
import { signInOperations } from './features/signin';
import { stagnantMembersOperations } from './features/stagnant-members';
import { statisticsOperations } from './features/statistics';
import { usersOperations } from './features/users';
import { workHistoryOperations } from './features/work-history';
import { workerAccountOperations } from './features/worker-account';
import type { Operations } from './operation';

/** The service doesn't start if two features answer the same call. */
export const features = [
  defaultersOperations,
  documentOperations,
  memberServicesOperations,
  memberSearchOperations,
  memberUpdateOperations,
  peopleOperations,
  membersNotFoundOperations,
  mergesOperations,
  oblateRegisterOperations,
  philRecordsOperations,
  placeOperations,
  reportDetailsOperations,
  reviewOperations,
  sessionOperations,
  settlementsOperations,
  signInOperations,
  stagnantMembersOperations,
  statisticsOperations,
  usersOperations,
  workHistoryOperations,
  workerAccountOperations,
];

export const operations: Operations = Object.assign({}, ...features);
