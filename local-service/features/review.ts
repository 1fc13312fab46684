import type { Operations } from '../operation';

export const reviewOperations: Operations = {};
