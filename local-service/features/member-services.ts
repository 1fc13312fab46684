import type { Operations } from '../operation';

export const memberServicesOperations: Operations = {};
