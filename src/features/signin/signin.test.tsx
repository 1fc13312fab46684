import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Linking, Platform } from 'react-native';

import { URLS } from '@/api/urls';
import { navigate, navigationRef } from '@/common/navigation';
import {
  lacksPreciseLocation,
  requestLocationPermissions,
  requestNotificationPermission,
} from '@/platform/permissions';
import { AuthProvider, useSession } from '@/session/context';
import { OverlayHost } from '@/ui/layers/overlay';
import { PrimaryText } from '@/ui/text';

import { wait, WithQueries } from '../../../tests/screen';
import { playService, sealed, type Asked } from '../../../tests/service';
import { AuthStack } from './index';

jest.mock('@/platform/permissions', () => ({
  requestLocationPermissions: jest.fn(async () => true),
  lacksPreciseLocation: jest.fn(async () => false),
  checkNotificationPermission: async () => false,
  requestNotificationPermission: jest.fn(async () => false),
}));
jest.mock('@/platform/push', () => require('@/platform/push.web'));
jest.mock('@/platform/app-store', () => require('@/platform/app-store.web'));

const PASSWORD = 'Monsoon@72';

const Remembered = () => (
  <PrimaryText>Remembered: {useSession().pendingResetPassword ?? 'nothing'}</PrimaryText>
);

async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await wait();
}

const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

async function open() {
  render(
    <AuthProvider>
      <Remembered />
      <NavigationContainer ref={navigationRef}>
        <AuthStack />
        <OverlayHost />
      </NavigationContainer>
    </AuthProvider>,
    { wrapper: WithQueries },
  );
  await wait();
}

async function logIn() {
  type('Email address*', 'asha@kx.example');
  type('Password*', PASSWORD);
  await press('Login');
}

const sent = ({ url, body }: Asked) => [url, JSON.parse(String(body))];

test('a sign-in needs the permission for the location, but not the one for notifications', async () => {
  const requests = playService(() => sealed({ message: 'Locked' }, 401));
  jest.mocked(requestLocationPermissions).mockResolvedValueOnce(false);
  jest.spyOn(Linking, 'openSettings').mockResolvedValue();
  await open();
  await logIn();
  await press('Open Settings');
  const refusal = 'Please enable location permission in settings for the app to Login';
  expect(screen.getByText(refusal)).toBeVisible();
  expect(requests).toEqual([]);

  await press('No, cancel');
  await press('Login');
  expect(requestNotificationPermission).toHaveBeenCalled();
  expect(requests).toHaveLength(1);
});

test('a sign-in on an iPhone asks for the precise location if only that is switched off', async () => {
  const requests = playService(() => sealed({}));
  jest.replaceProperty(Platform, 'OS', 'ios');
  // The sign-in asks for the permission first, then the dialog does.
  jest.mocked(requestLocationPermissions).mockResolvedValueOnce(false).mockResolvedValueOnce(false);
  jest.mocked(lacksPreciseLocation).mockResolvedValueOnce(true).mockResolvedValueOnce(true);
  await open();
  await logIn();
  await wait();
  const advice = 'Please switch on “Precise Location” for KX in the phone’s settings.';
  expect(screen.getByText(advice)).toBeVisible();
  expect(requests).toEqual([]);
});

test('a password to be changed is kept for the code screen only, and forgotten when that closes', async () => {
  const requests = playService(() => sealed({ data: { forcePwdReset: true, sessionId: 's' } }));
  await open();
  await logIn();
  expect(screen.getByLabelText('Phone OTP')).toBeOnTheScreen();
  expect(JSON.stringify(navigationRef.getRootState())).not.toContain(PASSWORD);
  await wait(180_000);
  await press('Resend code');
  expect(requests.map(sent)).toEqual(
    Array(2).fill([URLS.loginURL, { email: 'asha@kx.example', password: PASSWORD }]),
  );
  await press('Close');
  expect(screen.getByText('Remembered: nothing')).toBeOnTheScreen();
});

test('the code screen shows the end of a phone number that came as a number, not a text', async () => {
  await open();
  act(() => navigate('VerifyMemberscreen', { data: { target: 9876543210 } }));
  await wait();
  expect(screen.getByText(/phone ending with 43210$/)).toBeOnTheScreen();
});

/** Names each session after the operation that opened it. */
const answerWith = (place: object) => (asked: Asked) =>
  sealed({ data: asked.method === 'GET' ? place : { sessionId: asked.url.split('/').at(-2) } });

async function register(...pins: string[]) {
  await open();
  await press('Register now');
  type('First Name*', 'Rina');
  type('Last Name*', 'Sen ');
  type('Contact Number*', '98123-45678');
  type('Email ID*', 'rina@kx.example');
  type('Password*', ` ${PASSWORD}`);
  type('Confirm Password*', PASSWORD);
  type('Address*', '12, Station Road');
  for (const pin of pins) {
    type('PIN Code*', pin);
    await wait(3000);
  }
  await press('Sign up');
}

test.each([
  ['one district', '751001', ['KHURDA'], { districtName: 'KHURDA' }],
  ['several, none of them chosen', '751001', ['KHURDA', 'PURI'], { districtName: null }],
  ['no district', '751001', [], {}],
  ['no PIN code', '', [], { stateName: '', districtName: '' }],
])('a registration sends a district only if it is clear: %s', async (_, pin, districts, place) => {
  const requests = playService(answerWith({ states: ['ODISHA'], districts }));
  await register(pin);
  expect(requests.filter(({ method }) => method === 'POST').map(sent)).toEqual([
    [
      URLS.newUserDetails,
      {
        firstName: 'Rina',
        lastName: 'Sen ',
        email: 'rina@kx.example',
        contactNumber: '9812345678',
        address: '12, Station Road',
        pinCode: Number(pin),
        stateName: 'ODISHA',
        ...place,
        role: 'FIELD WORKER',
        password: PASSWORD,
        confirmPassword: PASSWORD,
      },
    ],
    [URLS.newUserSendOtpEmail, { email: 'rina@kx.example', sessionId: 'auth' }],
    [URLS.newUserSendOtpPhone, { mobileNo: '9812345678', sessionId: 'auth' }],
  ]);
});

test('a registration doesn’t keep the state and district of a PIN code typed before', async () => {
  const requests = playService((asked) =>
    asked.url.endsWith('751002')
      ? 'no connection'
      : answerWith({ states: ['ODISHA'], districts: ['KHURDA'] })(asked),
  );
  await register('751001', '751002');
  const details = requests.find(({ url }) => url === URLS.newUserDetails)!;
  expect(sent(details)[1]).toMatchObject({ pinCode: 751002, stateName: '', districtName: '' });
});

test('a code that could not be sent again may be asked for at once', async () => {
  const answer = answerWith({});
  let phoneCodes = 0;
  const requests = playService((asked) => {
    if (asked.url !== URLS.newUserSendOtpPhone) return answer(asked);
    phoneCodes += 1;
    return phoneCodes === 2 ? 'no connection' : sealed({ data: { sessionId: phoneCodes } });
  });
  await register('');
  await wait(180_000);
  for (let times = 0; times < 2; times += 1) {
    fireEvent.press(screen.getAllByRole('button', { name: 'Resend code' })[0]);
    await wait();
  }
  type('Phone OTP*', '111111');
  await press('Sign up');
  expect(requests.slice(-2).map(sent)).toEqual([
    [URLS.newUserSendOtpPhone, { mobileNo: '9812345678', sessionId: 'auth' }],
    [
      URLS.registerNewUser,
      {
        sessionIdUser: 'auth',
        sessionIdEmail: 'email',
        sessionIdMobile: 3,
        emailOtp: '',
        mobileOtp: '111111',
      },
    ],
  ]);
});
