import type { Operations } from '../operation';

export const workHistoryOperations: Operations = {};
