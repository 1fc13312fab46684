import type { Operations } from '../operation';

import { placeOperations } from './places';
import { sessionOperations } from './session';

export const operations: Operations = { ...sessionOperations, ...placeOperations };
