import { seal } from '../local-service/protocol';

export type Asked = {
  method: string;
  url: string;
  headers: Record<string, string>;
  body: unknown;
};

type Reply = { status: number; text: string } | 'no connection' | 'no answer';

/** An answer as the service sends it. */
export const sealed = (value: unknown, status = 200): Reply => ({ status, text: seal(value) });

/** Plays the network: every request gets a reply and is kept in the returned list. */
export function playService(reply: (asked: Asked) => Reply | Promise<Reply>): Asked[] {
  const requests: Asked[] = [];
  const play: typeof fetch = async (input, { method = '', headers, body, signal } = {}) => {
    const asked = { method, url: String(input), headers, body } as Asked;
    requests.push(asked);
    const abandoned = new Promise<never>((_, reject) => {
      signal?.addEventListener('abort', () => reject(new Error('Aborted')));
    });
    const given = await Promise.race([reply(asked), abandoned]);
    if (given === 'no answer') return abandoned;
    if (given === 'no connection') throw new TypeError('Network request failed');
    return { status: given.status, text: async () => given.text } as Response;
  };
  jest.spyOn(globalThis, 'fetch').mockImplementation(play);
  return requests;
}

/** A token that lasts so many seconds, made by a clock that may go before or after this one. */
export function tokenFor(seconds: number, owner = 'user', clockAhead = 0) {
  const iat = Date.now() / 1000 + clockAhead;
  return ['head', btoa(JSON.stringify({ iat, exp: iat + seconds })), owner].join('.');
}
