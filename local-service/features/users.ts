import type { Operations } from '../operation';

export const usersOperations: Operations = {};
