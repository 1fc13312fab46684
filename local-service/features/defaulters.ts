import type { Operations } from '../operation';

export const defaultersOperations: Operations = {};
