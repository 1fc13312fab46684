import { visits } from '../../local-service/shared/visits';
import { press, see, signIn, store, type } from './phone';

test('a worker adds a stagnant member to a wishlist and records a visit to him', async () => {
  await signIn('worker');
  await press('Menu');
  await press('Datum');
  await press('Print & Monitor');
  await press('NADIA');
  await press('741101');
  await press('Add to wishlist');
  await press('Create new');
  await type('Enter a wishlist name', 'Monday');
  await press('Create');
  await press('Monday');
  await press('Add to wishlist');
  await press('Wishlists');
  await press('View');
  await press('Visit');
  await press('Add details');
  await press('I don’t a have family code');
  await press('Add feedback category');
  await press('Nobody at home');
  await press('Done');
  await type('Contact Info.*', '9876543210');
  await type('Add comments*', 'Lives near the water tank');
  await press('Submit');
  await see('The Info has submmited successfully!');
  expect(visits(store).at(-1)!.report).toMatchObject({
    contact: '9876543210',
    comments: 'Lives near the water tank',
  });
});
