import { renderHook } from '@testing-library/react-native';

import { wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { useKeywordSearch, useNameSearch } from './queries';

const applied = <Query,>(query: Query) => ({ query, turn: 1 });

test.each([
  [
    'criteria that are filled, the page as a number, its size as a text',
    () => useKeywordSearch(applied({ firstName: 'Asha', pinCode: '', rc: 'RC1' })),
    { firstName: 'Asha', rc: 'RC1', pageSize: '200', pageNo: 1 },
  ],
  [
    'no criteria at all',
    () => useKeywordSearch(applied({ firstName: '', state_name: undefined })),
    { pageSize: '200', pageNo: 1 },
  ],
  [
    'names as they were typed, an emptied one too',
    () => useNameSearch(applied({ fName: '', guardianFirstName: 'Hari', sType: 'SW' })),
    { fName: '', guardianFirstName: 'Hari', offSet: 100, pageNo: 1, sType: 'SW' },
  ],
])('a search sends %s; an answer without a list finds nobody', async (_, useSearch, body) => {
  const requests = playService(() => sealed({ data: {} }));
  const { result } = renderHook(useSearch, { wrapper: WithQueries });
  await wait(0);
  expect(JSON.parse(String(requests[0].body))).toEqual(body);
  expect(result.current).toMatchObject({ rows: [], answered: true, failure: null });
});
