import { playService, sealed } from './service';

type Asked = { method: string; url: string };

/** The search for a serial number is a POST. */
const isRead = ({ method, url }: Asked) => method === 'GET' || url.endsWith('/membersSearch');

/**
 * Presses a write three times while its answers get lost. Before the second press `list` shows that
 * it hasn't arrived, before the third that it has. Gives how often it was sent.
 */
export async function pressInDoubt(
  write: () => Promise<unknown>,
  list: string,
  before: object[],
  after: object[],
) {
  let rows = before;
  let isDown = false;
  const requests = playService((asked) => {
    isDown ||= !isRead(asked);
    if (isDown) return isRead(asked) ? sealed({}, 500) : 'no connection';
    return sealed({ data: new URL(asked.url).pathname.endsWith(list) ? rows : [{ id: 1 }] });
  });
  for (const stands of [before, after]) {
    await expect(write()).rejects.toBeTruthy();
    rows = stands;
    isDown = false;
  }
  await write();
  return requests.filter((asked) => !isRead(asked)).length;
}
