import { queryOf } from './records';

test('a filter field that was emptied is sent as an empty text, one that was never set not at all', () => {
  expect(queryOf({})).toEqual({});
  expect(
    queryOf({
      name: 'Das ',
      area: { state: 'ASSAM', district: undefined },
      picksPin: false,
      memberStatus: undefined,
    }),
  ).toEqual({ oblateName: 'Das', stateName: 'ASSAM', districtName: '', memStatus: '' });
});
