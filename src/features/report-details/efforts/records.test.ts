import { effortQuery, paperTitle, type EffortFilter } from './records';

const filter: EffortFilter = { area: { state: 'ASSAM' }, filterBy: 'fw', fromDate: '', toDate: '' };

test.each([
  ['2025-03-01', '2025-03-03', '2025-03-01', '2025-03-03'],
  ['2025-03-04', '2025-03-05', '2025-03-03', '2025-03-04'],
  ['2025-03-03', '2025-03-04', '2025-03-03', '2025-03-04'],
  ['', '', undefined, undefined],
])('on 5 March work from "%s" to "%s" is asked for from %s to %s', (from, to, first, last) => {
  // In UTC it is already the next day.
  jest.setSystemTime(new Date(2025, 2, 5, 23, 30));
  const query = effortQuery({ ...filter, fromDate: from, toDate: to });
  expect(query).toEqual({
    uiState: 'ASSAM',
    filterBy: 'fw',
    pageSize: 200,
    ...(first && { fromDate: first, toDate: last }),
  });
});

test.each([
  [{}, 'Field level(India)'],
  [{ state: 'WEST BENGAL' }, 'Field level(West Bengal,India)'],
  [{ state: 'WEST BENGAL', district: 'NADIA' }, 'Field level(Nadia,WB)'],
])('a PDF of %j is titled %s', (area, title) => {
  expect(paperTitle('Field level', area)).toBe(title);
});
