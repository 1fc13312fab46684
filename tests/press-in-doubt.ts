import { playService, sealed } from './service';

/**
 * Presses a write three times while its answers get lost. Asked before the second and the third
 * press, `list` shows that the write hasn't arrived, and then that it has. Gives how often it was sent.
 */
export async function pressInDoubt(
  write: () => Promise<unknown>,
  list: string,
  before: object[],
  after: object[],
) {
  let rows = before;
  let isDown = false;
  const requests = playService(({ method, url }) => {
    isDown ||= method !== 'GET';
    if (isDown) return method === 'GET' ? sealed({}, 500) : 'no connection';
    return sealed({ data: new URL(url).pathname.endsWith(list) ? rows : [{ id: 1 }] });
  });
  for (const stands of [before, after]) {
    await expect(write()).rejects.toMatchObject({ isNetworkError: true });
    rows = stands;
    isDown = false;
  }
  await write();
  return requests.filter(({ method }) => method !== 'GET').length;
}
