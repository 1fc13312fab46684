import { clearAllCache } from '@/api/query-client';
import { useNotice } from '@/common/notice';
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

/** Writes get no answer. Reads after the first write get what `read` returns. */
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
  // His earlier request was deleted, so he could be asked for again.
  ['missing', [{ memKey: 1 }], [{ member_code: 22, record_status: DELETED }], NO_ANSWER],
])('a request is found %s after a lost answer', async (_, mergeDetails, prevFCMergedata, told) => {
  clearAllCache();
  const asked = loseAnswers((url) =>
    url.includes('/sl/') ? { mergeDetails } : { prevFCMergedata },
  );
  expect(await sendMergeRequest({ request, form }).catch(({ message }) => message)).toBe(told);
  const look = ['check?memKey=1', '8'];
  expect(asked.map(({ url }) => url.split('/').at(-1))).toEqual([
    ...look,
    'check?memKey=3',
    'request',
    ...look,
  ]);
});

test('a serial number that a colleague has meanwhile asked to merge elsewhere is refused', async () => {
  clearAllCache();
  // A colleague has asked to merge 3 with 7.
  const mergeDetails = [{ memKey: 7 }, { memKey: 3 }];
  const asked = playService(({ url }) =>
    sealed({ data: url.endsWith('=3') ? { mergeDetails } : {} }),
  );
  await expect(sendMergeRequest({ request, form })).rejects.toMatchObject({
    message: 'Already merged / requested: 3',
  });
  expect(asked.filter(({ method }) => method === 'POST')).toEqual([]);
});

test('a request that has arrived in part names the arrived part when it is sent again', async () => {
  clearAllCache();
  const asked = loseAnswers((url) =>
    url.includes('/sl/') ? { mergeDetails: [{ memKey: 3 }] } : {},
  );
  const send = () => sendMergeRequest({ request, form }).catch(({ message }) => message);
  expect([await send(), await send()]).toEqual([NO_ANSWER, 'Already merged / requested: 3']);
  expect(asked.filter(({ method }) => method === 'POST')).toHaveLength(1);
});

test.each([
  [
    'family codes',
    (mem_key: string) => requestFamilyMerge({ serial: '5', people: [person(mem_key)] }),
  ],
  [
    'a merge request',
    (mem_key: string) =>
      sendMergeRequest({
        request: { fcMergeReqData: { memKey: 8 } } as MergeRequest,
        form: { ...form, serials: [], people: [person(mem_key)] },
      }),
  ],
])(
  '%s: a request that arrived without an answer is reported before another person is requested',
  async (_, send) => {
    clearAllCache();
    let isBack = false;
    let rows: object[] = [];
    const asked = playService(({ method }) => {
      if (method === 'GET' && (isBack || !rows.length)) {
        return sealed({ data: { memberDetails: {}, FCdata: rows, prevFCMergedata: rows } });
      }
      if (isBack) return sealed({ message: 'Requested' });
      rows = [{ member_code: '22', record_status: PENDING }];
      return 'no connection';
    });
    const press = (mem_key: string) => {
      const end = send(mem_key).catch(({ name }) => name);
      return jest.advanceTimersByTimeAsync(60_000).then(() => end);
    };
    await press('22');
    isBack = true;
    const posts = () => asked.filter(({ method }) => method === 'POST').length;
    expect([await press('33'), posts()]).toEqual(['AbortError', 1]);
    expect(useNotice.getState().text).toMatch('Your earlier request had arrived');
    expect([await press('33'), posts()]).toEqual(['Requested', 2]);
  },
);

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
