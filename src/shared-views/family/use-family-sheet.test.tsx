import { render, screen } from '@testing-library/react-native';

import { clearAllCache } from '@/api/query-client';
import { PrimaryButton } from '@/ui/buttons';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { useFamilySheet } from './use-family-sheet';

function Cards() {
  const family = useFamilySheet();
  return (
    <>
      {['100000000001', '100000000002'].map((code) => (
        <PrimaryButton key={code} title={code} onPress={() => family.show(code)} />
      ))}
      {family.sheet}
      <OverlayHost />
    </>
  );
}

beforeEach(clearAllCache);

test('each family code shows its own members, never those of the code opened before', async () => {
  const requests = playService(({ body }) =>
    `${body}`.includes('1"')
      ? sealed({ data: { memberList: [{ memberName: 'Asha', mk: '110001' }] } })
      : sealed({ data: { memberList: 'No family' } }),
  );
  render(<Cards />, { wrapper: WithQueries });
  press('100000000001');
  await wait();
  screen.getByText('Asha');
  expect(screen.queryByText('More details')).toBeNull();
  press('Close');
  await wait();

  press('100000000002');
  expect(screen.queryByText('Asha')).toBeNull();
  await wait();
  screen.getByText('No data found');
  expect(requests.map(({ body }) => body)).toEqual([
    '{"familyCode":"100000000001"}',
    '{"familyCode":"100000000002"}',
  ]);
});

test('a family that failed to load can be loaded again', async () => {
  const replies = [sealed({ message: 'Not now' }, 500), sealed({ data: { memberList: [] } })];
  playService(() => replies.shift()!);
  render(<Cards />, { wrapper: WithQueries });
  press('100000000001');
  await wait();
  screen.getByText('Not now');
  press('Try again');
  await wait();
  screen.getByText('No data found');
});
