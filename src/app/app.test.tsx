import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { AppState } from 'react-native';

import { URLS } from '@/api/urls';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { leaveApp, showSystemNotice } from '@/platform/leave-app';
import { TextInput } from '@/ui/forms/text-input';
import { HeaderComponent } from '@/ui/headers';

import { pressBack, wait } from '../../tests/screen';
import { playService, sealed, tokenFor } from '../../tests/service';
import { App } from './index';
import { menuRoutes } from './menu-routes';

// A phone with every permission, without push messages.
jest.mock('@/platform/permissions', () => require('@/platform/permissions.web'));
jest.mock('@/platform/leave-app', () => ({
  leaveApp: jest.fn(),
  showSystemNotice: jest.fn(() => true),
}));
jest.mock('@/platform/push', () => ({
  requestPushAddress: async () => null,
  watchPush: () => () => {},
}));

const page = (labelName: string, appRoute: string) => ({
  default: { labelName, appIcon: '', appRoute, viewType: 'C' },
});

const pages = {
  Statistics: page('Statistics', 'Statistics'),
  KXNF: page('KXNF', 'KXNF'),
  'I.F.I.P': page('I.F.I.P', 'razi'),
  Profile: page('Profile', 'Profile settings'),
  Broken: page('Broken', 'panja_details'),
};
const oblates = { 'Oblate Register': page('Oblate Register', 'Oblate register') };

/** Users by their first name, with what each may open. */
const users: Record<string, object> = { Asha: pages, Bimal: { ...pages, ...oblates } };

/** Signs in anybody, and answers each token with its owner's name. */
function playUsers(isBusy = (_url: string) => false) {
  return playService(({ url, body, headers }) => {
    if (isBusy(url)) return sealed({ message: 'Busy' }, 500);
    if (url === URLS.loginURL) {
      const name = JSON.parse(String(body)).email.split('@')[0];
      return sealed({ data: { accessToken: tokenFor(86_400, name), permissionsV3: users[name] } });
    }
    const first_name = headers['x-access-token']?.split('.')[2];
    return sealed({ data: url === URLS.fetchProfileURL ? { id: 1, first_name } : [] });
  });
}

const heading = () => screen.getAllByRole('heading')[0].props.children;

async function startApp() {
  render(<App />);
  // The fonts load before the splash screen hands over.
  await wait(0);
  await wait(2500);
}

async function signIn(name: string) {
  fireEvent.changeText(screen.getByLabelText('Email address*'), `${name}@kx.example`);
  fireEvent.changeText(screen.getByLabelText('Password*'), 'Sample@123');
  await wait(0);
  fireEvent.press(screen.getByRole('button', { name: 'Login' }));
  await wait(1000);
}

async function open(entry: string) {
  fireEvent.press(screen.getByRole('button', { name: 'Menu' }));
  await wait(1000);
  fireEvent.press(screen.getByRole('link', { name: entry }));
  await wait(1000);
}

beforeEach(async () => {
  jest.clearAllMocks();
  playUsers();
});

test('two presses of back within two seconds leave the app from its start screens', async () => {
  await startApp();
  for (const enter of [async () => {}, () => signIn('Asha')]) {
    jest.clearAllMocks();
    await enter();
    pressBack();
    await wait(2000);
    pressBack();
    expect(jest.mocked(showSystemNotice).mock.calls).toEqual(
      Array(2).fill(['Press back again to exit']),
    );
    expect(leaveApp).not.toHaveBeenCalled();
    await wait(1999);
    pressBack();
    expect(leaveApp).toHaveBeenCalledTimes(1);
    await wait(2000);
  }
});

test('back closes the top layer first, then returns through the pages opened before', async () => {
  await startApp();
  await signIn('Asha');
  await open('KXNF');
  await open('I.F.I.P');
  fireEvent.press(screen.getByRole('button', { name: 'Menu' }));
  await wait(1000);
  fireEvent.press(screen.getByRole('button', { name: 'Logout' }));
  await wait(1000);

  expect(screen.getByText('Are you sure you want to logout?')).toBeTruthy();
  pressBack();
  await wait(1000);
  expect(screen.queryByText('Are you sure you want to logout?')).toBeNull();
  expect(screen.getByRole('button', { name: 'Appearance' })).toBeTruthy();
  pressBack();
  await wait(1000);
  expect(screen.queryByRole('button', { name: 'Appearance' })).toBeNull();
  expect(heading()).toBe('I.F.I.P');
  pressBack();
  await wait(1000);
  expect(heading()).toBe('KXNF');
  pressBack();
  await wait(1000);
  expect(heading()).toBe('Statistics');
  expect(showSystemNotice).not.toHaveBeenCalled();
});

/** A page with a field; the form is worth keeping once its text has two letters. */
function Draft() {
  const [text, setText] = useState('');
  useKeepMounted(text.length > 1);
  return (
    <>
      <HeaderComponent title="KXNF" />
      <TextInput label="Draft" value={text} onChangeText={setText} />
    </>
  );
}

test('a page starts afresh at each visit, unless a form on it is half filled', async () => {
  menuRoutes.KXNF = () => Draft;
  const draft = () => screen.getByLabelText('Draft').props.value;
  await startApp();
  await signIn('Asha');
  await open('KXNF');
  fireEvent.changeText(screen.getByLabelText('Draft'), 'a');
  await open('KXNF');
  expect(draft()).toBe('a');
  await open('I.F.I.P');
  await open('KXNF');
  expect(draft()).toBe('');
  fireEvent.changeText(screen.getByLabelText('Draft'), 'Asha');
  await open('I.F.I.P');
  await open('KXNF');
  expect(draft()).toBe('Asha');
});

test('the user’s picture opens the profile, and on the profile itself only closes the menu', async () => {
  await startApp();
  await signIn('Asha');
  const openProfile = async () => {
    fireEvent.press(screen.getByRole('button', { name: 'Menu' }));
    await wait(1000);
    fireEvent.press(screen.getByRole('button', { name: /^Profile/ }));
    await wait(1000);
    expect(screen.queryByRole('button', { name: 'Appearance' })).toBeNull();
    expect(heading()).toBe('Profile settings');
  };
  await openProfile();
  await openProfile();
});

test.each([
  [1_200_000, 'Statistics'],
  [1_200_001, 'Login to kx'],
])('after %d ms in the background the app shows "%s"', async (away, title) => {
  await startApp();
  await signIn('Asha');
  const change = jest
    .mocked(AppState.addEventListener)
    .mock.calls.find(([kind]) => kind === 'change')![1];
  await act(async () => change('inactive'));
  await act(async () => change('background'));
  await wait(0);
  jest.setSystemTime(Date.now() + away);
  await act(async () => change('active'));
  await wait(0);
  expect(heading()).toBe(title);
});

test('the next user sees his own name, and the data that his own rights need is loaded', async () => {
  const requests = playUsers();
  await startApp();
  await signIn('Asha');
  fireEvent.press(screen.getByRole('button', { name: 'Menu' }));
  await wait(1000);
  expect(screen.getByText('Asha')).toBeTruthy();
  expect(requests.map(({ url }) => url)).not.toContain(URLS.fetchAttributes);
  fireEvent.press(screen.getByRole('button', { name: 'Logout' }));
  await wait(1000);
  fireEvent.press(screen.getAllByRole('button', { name: 'Logout' }).at(-1)!);
  await wait(1000);
  await signIn('Bimal');
  fireEvent.press(screen.getByRole('button', { name: 'Menu' }));
  await wait(1000);
  expect(screen.getByText('Bimal')).toBeTruthy();
  expect(requests.map(({ url }) => url)).toContain(URLS.fetchAttributes);
});

test('what failed to load at sign-in is asked for again when a page opens', async () => {
  playUsers((url) => url === URLS.fetchProfileURL);
  await startApp();
  await signIn('Asha');
  expect(screen.getByText('Busy')).toBeTruthy();
  playUsers();
  await open('KXNF');
  fireEvent.press(screen.getByRole('button', { name: 'Menu' }));
  await wait(1000);
  expect(screen.getByText('Asha')).toBeTruthy();
});

test.each([
  ['its button', () => fireEvent.press(screen.getByRole('button', { name: 'Go to home' }))],
  ['back', pressBack],
])(
  'a page that fails to draw can be left by %s, and no other page loses its form',
  async (_, leave) => {
    menuRoutes.KXNF = () => Draft;
    menuRoutes.panja_details = () => () => {
      throw new Error('A bad row');
    };
    jest.spyOn(console, 'error').mockImplementation(() => {});
    await startApp();
    await signIn('Asha');
    await open('KXNF');
    fireEvent.changeText(screen.getByLabelText('Draft'), 'Asha');
    await open('Statistics');
    await open('Broken');
    expect(screen.getByText('There seems to be an issue with this page !')).toBeTruthy();
    leave();
    await wait(1000);
    expect(heading()).toBe('Statistics');
    await open('KXNF');
    expect(screen.getByLabelText('Draft').props.value).toBe('Asha');
  },
);
