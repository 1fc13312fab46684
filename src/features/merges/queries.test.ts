import type { FamilyCodeMember } from '@/session/records';

import { playService, sealed } from '../../../tests/service';
import { subjectOf, type MergeForm } from './merge-data/records';
import type { MergeRequest } from './merge-data/request';
import { findMergeRequest, requestMissingMerges } from './queries';

const person = (mem_key: string) =>
  ({ mem_key, mem_family_code: `9${mem_key}` }) as FamilyCodeMember;

const form: MergeForm = {
  subject: subjectOf({ mergeType: 'S.No.', info: { memberKey: 1 } }),
  serials: [{ memberKey: 3 }],
  people: [person('22')],
};
const request = {
  slMergeReqData: { mergeRequestMemKeys: [3, 1] },
  fcMergeReqData: { memKey: 8 },
} as MergeRequest;

const [PENDING, REJECTED, DELETED] = [1, 5, 6];

test.each([
  ['filed', [{ memKey: '3' }], [{ member_code: 22, record_status: PENDING }], ''],
  // Deleted earlier, which is why he could be asked for again.
  ['missing', [{ memKey: 1 }], [{ member_code: 22, record_status: DELETED }], null],
])('a request whose answer was lost is %s', async (_, mergeDetails, prevFCMergedata, outcome) => {
  const asked = playService(({ url }) =>
    sealed({ data: url.includes('/sl/') ? { mergeDetails } : { prevFCMergedata } }),
  );
  expect(await findMergeRequest(request, form)).toBe(outcome);
  expect(asked.map(({ url }) => url.split('/').at(-1))).toEqual(['check?memKey=1', '8']);
});

test('a request of which a part is there names that part', async () => {
  playService(({ url }) =>
    sealed({ data: url.includes('/sl/') ? { mergeDetails: [{ memKey: 3 }] } : {} }),
  );
  await expect(findMergeRequest(request, form)).rejects.toThrow('merged / requested: 3');
});

test('of family codes whose answer was lost only the missing ones are asked for again', async () => {
  const FCdata = [
    { member_code: '22', record_status: PENDING },
    { member_code: '33', record_status: REJECTED },
  ];
  const asked = playService(() => sealed({ data: { memberDetails: {}, FCdata } }));
  await requestMissingMerges('1', [person('22'), person('33')]);
  expect(JSON.parse(String(asked[1].body)).fcData).toMatchObject([{ mc: '33' }]);
  expect(asked).toHaveLength(2);
});
