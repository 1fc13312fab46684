import { isReviewed, serialMergeReview, type SerialMergeRecord } from './records';

const part = (memKey: number | string): SerialMergeRecord => ({ memKey, permanentState: 'ASSAM' });
const primary = { ...part('1'), memberCode: 'M1' };

test.each([
  ['that is the primary record', 1, primary, [2, 3]],
  ['another one is the primary record', 9, primary, [2, 3, '1']],
  ['it is also one of the parts', 3, undefined, [2]],
])('a request’s review lists what to merge into its record where %s', (_, memKey, into, keys) => {
  const decision = { isApproved: true, parts: [part(2), part(3)], comment: ' Same ' };
  expect(serialMergeReview(decision, { memKey }, into, 'PARTIAL')).toEqual({
    primaryMemKey: memKey,
    mergeMemKeys: keys.map((key) => ({ memKey: key, state: 'ASSAM' })),
    remarks: 'Same',
    action: 'approved',
    sourceFilter: 'PARTIAL',
  });
});

test('a merge by family code names the member’s own code', () => {
  const decision = { isApproved: false, parts: [part(2)], comment: 'No' };
  const review = serialMergeReview(decision, { memKey: 1 }, primary, 'FAMILYCODE');
  expect(review).toMatchObject({ action: 'rejected', memberCode: 'M1' });
});

test.each<[string, reviews: number[][], waiting: number[], boolean]>([
  ['never arrived', [[2], [2, 3]], [2, 3], false],
  ['has arrived, and all is decided', [[2, 3], [2]], [], true],
  ['has arrived, and its request was opened again since', [[], [2, 3]], [], true],
  ['has arrived, and now the rest of it is decided on', [[3], [2]], [3], false],
  ['names nothing to merge', [[], []], [], false],
])(
  'a review without an answer counts as done once a part of it no longer waits: it %s',
  (_, reviews, waiting, reviewed) => {
    const sent = reviews.map((keys) => ({
      decision: { isApproved: true, parts: keys.map(part), comment: '' },
    }));
    expect(isReviewed(sent, ({ memKey }) => waiting.includes(Number(memKey)))).toBe(reviewed);
  },
);
