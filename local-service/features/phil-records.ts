import type { Operations } from '../operation';

export const philRecordsOperations: Operations = {};
