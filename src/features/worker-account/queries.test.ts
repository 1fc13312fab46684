import { clearAllCache } from '@/api/query-client';
import { useNotice } from '@/common/notice';

import { playService, sealed } from '../../../tests/service';
import { accountOf } from './accounts';
import { requestWithdrawal } from './queries';

test('a withdrawal whose answer was lost is found in the list, though its sum has commas there', async () => {
  const listed: object[] = [];
  playService(({ method }) => {
    if (method === 'GET') return sealed({ data: listed });
    listed.push({ appliedOn: '2026-04-01', amount: '1,500', statusId: 84 });
    return 'no connection';
  });
  const withdrawal = { amount: 1500, description: '', begun: 0 };
  const asked = requestWithdrawal(accountOf('ritwiki_account'), withdrawal);
  await expect(asked).resolves.toBe('Your request for ₹1,500 has arrived');
});

test('after a time-out the user decides whether money is asked for again: the first request may be slow', async () => {
  clearAllCache();
  const asked = playService(({ method }) =>
    method === 'GET' ? sealed({ data: [] }) : 'no answer',
  );
  const ask = requestWithdrawal(accountOf('ritwiki_account'), {
    amount: 5,
    description: '',
    begun: 0,
  });
  ask.catch(() => {});
  await jest.advanceTimersByTimeAsync(60_000);
  expect(useNotice.getState().text).toMatch('Your last try may have arrived');
  expect(asked.filter(({ method }) => method === 'POST')).toHaveLength(1);
});
