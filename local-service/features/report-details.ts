import type { Operations } from '../operation';

export const reportDetailsOperations: Operations = {};
