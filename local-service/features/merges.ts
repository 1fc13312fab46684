import type { Operations } from '../operation';

export const mergesOperations: Operations = {};
