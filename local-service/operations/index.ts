import type { Operations } from '../operation';

import { memberOperations } from './members';
import { placeOperations } from './places';
import { sessionOperations } from './session';

export const operations: Operations = {
  ...sessionOperations,
  ...placeOperations,
  ...memberOperations,
};
