import { operations } from '../../operations';
import { createStore } from '../../store';

test('the figures of phil records count each member that a worker files as not found', () => {
  const store = createStore(400);
  const path = { fetchType: 'my' };
  const ask = (operation: keyof typeof operations, body: object, query = {}) =>
    operations[operation]({ store, user: store.users[0], path, body, query } as never) as any;
  const filed = () => {
    const [all] = ask('GET v1/reports/phil-data/area-wise', {}, { cumulated: 'true' }).data;
    return [all.kxnfAdded, all.todayKXNFAdded];
  };
  const [before] = filed();
  const registered = new Set(store.members.map(({ memCode }) => memCode));
  const person = store.philPersons.find(
    ({ code, notFoundBy }) => !registered.has(code) && !notFoundBy,
  );

  ask('POST v1/kxnf/member-not-found', { phlMemCode: person!.code });
  expect(filed()).toEqual([before + 1, 1]);
  const [{ id }] = ask('GET v1/kxnf/fetch-:fetchType-kxnf-list', {}).data;
  ask('DELETE v1/kxnf/member-not-found', { id });
  expect(filed()).toEqual([before, 0]);
});
