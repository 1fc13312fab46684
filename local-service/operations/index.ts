import type { Operations } from '../operation';

import { accountOperations } from './accounts';
import { documentOperations } from './documents';
import { memberOperations } from './members';
import { placeOperations } from './places';
import { sessionOperations } from './session';

export const operations: Operations = {
  ...sessionOperations,
  ...accountOperations,
  ...placeOperations,
  ...memberOperations,
  ...documentOperations,
};
