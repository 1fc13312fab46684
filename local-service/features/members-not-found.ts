import type { Operations } from '../operation';

export const membersNotFoundOperations: Operations = {};
