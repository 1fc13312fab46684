import { clearAllCache } from '@/api/query-client';

import { playService, sealed } from '../../../../tests/service';
import { sendFamilyMergeReview, sendSerialMergeReview } from './queries';

const part = (memberCode: string, phlName = 'Asha') => ({ memberCode, phlName });
const parts = [part('7'), part('8')];
const [it, another] = [{ memkey: 1 }, { memkey: 2 }];

test.each<[string, now: object[], waiting: object[], told: string]>([
  ['in another order, with names encrypted anew', [part('8', 'x'), part('7', 'y')], [], 'Reviewed'],
  ['with a further family code', [...parts, part('9')], [it], 'This request was changed meanwhile'],
  ['decided, while another one waits', [], [another], 'This request has been reviewed'],
  ['without details, but still waiting', [], [it, another], 'Reviewed'],
])('a review needs an unchanged, waiting request; it is now %s', async (_, now, waiting, told) => {
  clearAllCache();
  playService(({ method, url }) => {
    if (method === 'PATCH') return sealed({ message: 'Reviewed' });
    if (url.includes('/merged-family-codes/')) return sealed({ data: now });
    const serial = new URL(url).searchParams.get('memKey');
    return sealed({ data: waiting.filter((one) => !serial || one === it) });
  });
  const decision = { isApproved: true, parts, comment: 'Same' };
  const review = { request: it, seen: { parts }, decision, filter: { state: 'ASSAM' } };
  const end = await sendFamilyMergeReview(review).catch(({ message }) => message);
  expect(end.split('.')[0]).toBe(told);
});

test.each([
  ['can’t be approved', true, 1, '1 has been merged itself by now. Nothing was sent.'],
  ['can be rejected', false, 1, 'Reviewed'],
  ['can be approved where another one is the primary', true, 3, 'Reviewed'],
])('a merge into a serial number that was merged %s', async (_, isApproved, memKey, told) => {
  const serials = [{ memKey: 2 }];
  const primary = { memKey, currentRecordStatus: '11' };
  playService(({ method }) =>
    method === 'GET'
      ? sealed({ data: { primaryMemkeyData: primary, mergeRequestedMemKeysData: serials } })
      : sealed({ message: 'Reviewed' }),
  );
  const decision = { isApproved, parts: serials, comment: 'Same' };
  const seen = { parts: serials, primary };
  const review = { request: { memKey: 1 }, seen, decision, filter: { state: 'ASSAM' } };
  expect(await sendSerialMergeReview(review).catch(({ message }) => message)).toBe(told);
});
