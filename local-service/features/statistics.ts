import type { Operations } from '../operation';

export const statisticsOperations: Operations = {};
