import type { Operations } from '../operation';

export const stagnantMembersOperations: Operations = {};
