import * as Notifications from 'expo-notifications';

import { requestNotificationPermission } from './permissions';
import { requestPushAddress, showNotification, watchPush } from './push';

jest.mock('./permissions', () => ({ requestNotificationPermission: jest.fn() }));
jest.mock('expo-application', () => ({ getAndroidId: () => 'phone-1' }));

const mocked = jest.mocked(Notifications);

const notice = (type: string, data: object) =>
  ({
    request: { content: { title: 'KX', body: 'A record came back', data }, trigger: { type } },
  }) as unknown as Notifications.Notification;

test.each([
  [true, { device: 'phone-1', token: 'token', platform: 'android' }],
  [false, null],
])('a phone has a push address only if its user allows notices: %s', async (allowed, address) => {
  jest.mocked(requestNotificationPermission).mockResolvedValue(allowed);
  expect(await requestPushAddress()).toEqual(address);
});

test('a message that arrives while the app is open is shown once, by the app', async () => {
  const onMessage = jest.fn(({ title, body }) =>
    showNotification({ title, body, data: { type: 'Update' } }),
  );
  watchPush({ onMessage, onTap: jest.fn() });
  const [receive] = mocked.addNotificationReceivedListener.mock.lastCall!;
  const [handler] = mocked.setNotificationHandler.mock.lastCall!;

  const message = notice('push', { data: '{"type":"Update"}' });
  receive(message);
  expect(onMessage).toHaveBeenCalledWith(message.request.content);
  expect(await handler!.handleNotification(message)).toMatchObject({ shouldShowBanner: false });

  const [copy] = mocked.scheduleNotificationAsync.mock.lastCall!;
  expect(copy.content).toEqual({
    title: 'KX',
    body: 'A record came back',
    data: { type: 'Update' },
  });
  const own = notice('channel', { type: 'Update' });
  receive(own);
  expect(onMessage).toHaveBeenCalledTimes(1);
  expect(await handler!.handleNotification(own)).toMatchObject({ shouldShowBanner: true });
});

test('a message tapped on an iPhone hands its data to the app', () => {
  const onTap = jest.fn();
  watchPush({ onMessage: jest.fn(), onTap });
  const [respond] = mocked.addNotificationResponseReceivedListener.mock.lastCall!;
  const payload = { aps: {}, type: 'Update' };
  const content = { title: 'KX', body: 'A record came back', data: null };
  respond({
    notification: { request: { content, trigger: { type: 'push', payload } } },
  } as never);
  expect(onTap).toHaveBeenCalledWith(payload);
});
