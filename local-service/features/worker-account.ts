import type { Operations } from '../operation';

export const workerAccountOperations: Operations = {};
