import { joinOperations } from './operation';

test('two features that answer the same call are an error, whatever they call its variables', () => {
  const answer = () => ({});
  const one = { 'GET v1/members/:memKey': answer };
  expect(joinOperations(one, { 'PATCH v1/members/:memKey': answer })).toHaveProperty([
    'PATCH v1/members/:memKey',
  ]);
  expect(() => joinOperations(one, { 'GET v1/members/:serial': answer })).toThrow('/:serial');
});
