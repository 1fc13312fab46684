import { playService, sealed } from '../../../tests/service';
import { accountOf } from './accounts';
import { askForMoney } from './queries';

test('a withdrawal whose answer was lost is the one asked for, though its sum is listed with commas', async () => {
  const listed: object[] = [];
  playService(({ method }) => {
    if (method === 'GET') return sealed({ data: listed });
    listed.push({ appliedOn: '2026-04-01', amount: '1,500', statusId: 84 });
    return 'no connection';
  });
  const asked = askForMoney(accountOf('ritwiki_account'), { amount: 1500, description: '' });
  await expect(asked).resolves.toMatchObject({ amount: 1500 });
});
