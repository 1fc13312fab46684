import { clearAllCache } from '@/api/query-client';
import type { FamilyCodeMember } from '@/session/records';

import { playService, sealed } from '../../../tests/service';
import { subjectOf, type MergeForm } from './merge-data/records';
import type { MergeRequest } from './merge-data/request';
import { requestFamilyMerge, sendMergeRequest } from './queries';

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

/** What is written gets no answer, and what is read afterwards the given one. */
function loseAnswers(read: (url: string) => unknown) {
  let isSent = false;
  return playService(({ method, url }) => {
    if (method === 'GET') return sealed({ data: isSent ? read(url) : { memberDetails: {} } });
    isSent = true;
    return 'no connection';
  });
}

const NO_ANSWER = 'Unable to reach the server. Check your connection.';

test.each([
  ['filed', [{ memKey: '3' }], [{ member_code: 22, record_status: PENDING }], ''],
  // Deleted earlier, which is why he could be asked for again.
  ['missing', [{ memKey: 1 }], [{ member_code: 22, record_status: DELETED }], NO_ANSWER],
])('a request whose answer was lost is %s', async (_, mergeDetails, prevFCMergedata, told) => {
  clearAllCache();
  const asked = loseAnswers((url) =>
    url.includes('/sl/') ? { mergeDetails } : { prevFCMergedata },
  );
  expect(await sendMergeRequest({ request, form }).catch(({ message }) => message)).toBe(told);
  const look = ['check?memKey=1', '8'];
  expect(asked.map(({ url }) => url.split('/').at(-1))).toEqual([...look, 'request', ...look]);
});

test('a request of which a part is there names that part when it is sent again', async () => {
  clearAllCache();
  const asked = loseAnswers((url) =>
    url.includes('/sl/') ? { mergeDetails: [{ memKey: 3 }] } : {},
  );
  const send = () => sendMergeRequest({ request, form }).catch(({ message }) => message);
  expect([await send(), await send()]).toEqual([NO_ANSWER, 'Already merged / requested: 3']);
  expect(asked.filter(({ method }) => method === 'POST')).toHaveLength(1);
});

test('of family codes whose answer was lost only the missing ones are asked for again', async () => {
  clearAllCache();
  let FCdata: object[] = [];
  const asked = loseAnswers(() => ({ memberDetails: {}, FCdata }));
  const send = () =>
    requestFamilyMerge({ serial: '1', people: [person('22'), person('33')] }).catch(() => {});
  await send();
  FCdata = [
    { member_code: '22', record_status: PENDING },
    { member_code: '33', record_status: REJECTED },
  ];
  await send();
  const sent = asked.filter(({ method }) => method === 'POST');
  expect(sent.map(({ body }) => JSON.parse(String(body)).fcData.length)).toEqual([2, 1]);
  expect(JSON.parse(String(sent[1].body)).fcData).toMatchObject([{ mc: '33' }]);
});
