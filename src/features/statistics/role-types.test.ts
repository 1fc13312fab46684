import { toggledRoleType } from './role-types';

test('"ALL" stands for every role type, and gives way to a single one', () => {
  const chosen = ['SPR', 'JK', 'ADJ', 'NON-WORKER'].reduce<string[]>(toggledRoleType, []);
  expect(chosen).toEqual(['ALL']);
  expect(toggledRoleType(chosen, 'JK')).toEqual(['JK']);
  expect(toggledRoleType(['JK'], 'JK')).toEqual([]);
});
