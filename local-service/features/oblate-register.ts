import type { Operations } from '../operation';

export const oblateRegisterOperations: Operations = {};
