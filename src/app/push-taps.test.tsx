import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { showNotice } from '@/common/notice';
import { watchPush } from '@/platform/push';

import { wait } from '../../tests/screen';
import { playService, sealed, tokenFor } from '../../tests/service';
import { App } from './index';

jest.mock('@/platform/permissions', () => require('@/platform/permissions.web'));
jest.mock('@/platform/push', () => ({
  requestPushAddress: async () => null,
  watchPush: jest.fn(() => () => {}),
}));

const heading = () => screen.getByRole('heading').props.children;

async function tap(message: object) {
  act(() => jest.mocked(watchPush).mock.lastCall![0].onTap(message));
  await wait(1000);
}

const page = (appRoute: string) => ({
  default: { labelName: appRoute, appIcon: '', appRoute, viewType: 'C' },
});
const permissionsV3 = { KXNF: page('KXNF'), Update: page('Update'), Start: page('Statistics') };

test('a tapped message opens only pages of the user’s own menu', async () => {
  playService(() => sealed({ data: { accessToken: tokenFor(86_400), permissionsV3 } }));
  render(<App />);
  // The fonts load before the splash screen hands over.
  await wait(0);
  await wait(2500);
  for (const type of ['App', 'KXNF', 'Statistics', 'VerifyOTP']) await tap({ type });
  await tap({ type: 'Dashboard', parent: 'App', hasParent: true });
  expect(heading()).toBe('Login to kx');

  fireEvent.changeText(screen.getByLabelText('Email address*'), 'asha@kx.example');
  fireEvent.changeText(screen.getByLabelText('Password*'), 'Sample@123');
  await wait(0);
  fireEvent.press(screen.getByRole('button', { name: 'Login' }));
  await wait(1000);
  expect(heading()).toBe('Statistics');
  for (const type of ['Registerscreen', 'Manage users']) await tap({ type });
  expect(heading()).toBe('Statistics');
  // A notice about the former page must not cover the opened one.
  act(() => showNotice('Invalid character', 'In the address'));
  await wait(1000);
  screen.getByText('In the address');
  await tap({ type: 'KXNF' });
  expect(screen.queryByText('In the address')).toBeNull();
  expect(heading()).toBe('KXNF');
  // A form needs its record, and a report its figure: no message brings them.
  await tap({ type: 'UpdateStepper', parent: 'Update', hasParent: true });
  expect(screen.getByPlaceholderText('Enter serial number')).toBeOnTheScreen();
  await tap({ type: 'Details', parent: 'Statistics', hasParent: true });
  expect(heading()).toBe('Statistics');
});
