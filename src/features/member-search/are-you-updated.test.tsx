import { fireEvent, render, screen } from '@testing-library/react-native';

import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { AreYouUpdatescreen } from './are-you-updated';

jest.mock('@/session/context', () => ({
  useSession: () => ({ getGlobalPermissionFromPage: () => [] }),
}));

const [DAS, ROY, NOBODY] = ['100000000001', '100000000002', '100000000003'];

test('a found family disappears when the next check fails or finds nobody', async () => {
  playService(({ body }) => {
    const { familyCode } = JSON.parse(String(body));
    if (familyCode === ROY) return sealed({ message: 'Down' }, 409);
    const memberList = familyCode === DAS ? [{ memberName: 'Bimal Das' }] : 'No data found';
    return sealed({ data: { memberList } });
  });
  render(<AreYouUpdatescreen />, { wrapper: WithQueries });
  const check = async (code: string) => {
    fireEvent.changeText(screen.getByLabelText('Family code'), code);
    press('Check');
    await wait();
  };
  await check(DAS);
  screen.getByText('Bimal Das');
  expect(screen.getByRole('button', { name: 'Check' })).toBeDisabled();

  await check(ROY);
  expect(screen.queryByText('Bimal Das')).toBeNull();
  expect(screen.queryByText('No data found')).toBeNull();

  await check(NOBODY);
  screen.getByText('No data found');
});
