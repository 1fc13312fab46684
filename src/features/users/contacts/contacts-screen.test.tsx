import { render, screen } from '@testing-library/react-native';

import { USER_SERVICE } from '@/session/context';

import { press, wait, WithQueries } from '../../../../tests/screen';
import { playService, sealed } from '../../../../tests/service';
import { PointOfContact } from './contacts-screen';

const session = {
  loadStateAndDistrict: () => ({ states: [], districts: [], hasAllStates: true }),
} as never;

const answers = {
  'members/poc': [
    { name: 'Nirmal', user_role: 'SPECIAL USER' },
    { name: 'Sumitra', user_role: 'STATE LEVEL USER', user_state: 'ASSAM' },
  ],
  'print/states': [{ stateName: 'ASSAM' }],
  'print/districts/ASSAM': [{ district_name: 'KAMRUP' }],
};

test('loaded contacts are shown even if the places of other contacts fail to load', async () => {
  let fails = true;
  playService(({ url }) => {
    const call = url.split('/api/v1/')[1] as keyof typeof answers;
    const refused = fails && call === 'print/states';
    return refused ? sealed({ message: 'Busy' }, 500) : sealed({ data: answers[call] });
  });
  render(
    <USER_SERVICE value={session}>
      <PointOfContact />
    </USER_SERVICE>,
    { wrapper: WithQueries },
  );
  await wait();
  screen.getByRole('button', { name: 'CENTRAL LEVEL USER (1)' });
  screen.getByText('Busy');

  fails = false;
  press('Try again');
  await screen.findByRole('button', { name: 'STATE LEVEL USER - ASSAM (1)' });
  expect(screen.queryByText('Busy')).toBeNull();
});
