import type { Operations } from '../operation';

export const settlementsOperations: Operations = {};
