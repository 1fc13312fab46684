import { seal } from '../local-service/protocol';

export type Asked = {
  method: string;
  url: string;
  headers: Record<string, string>;
  body: unknown;
};

type Reply = { status: number; text: string } | 'no connection' | 'no answer';

/** A request on its way: it tells the app that bytes were sent, or have come. */
type Line = { go: () => void; come: (loaded: number, total: number) => void };

/** An answer as the service sends it. */
export const sealed = (value: unknown, status = 200): Reply => ({ status, text: seal(value) });

/** Plays the network: every request gets a reply and is kept in the returned list. */
export function playService(reply: (asked: Asked, line: Line) => Reply | Promise<Reply>): Asked[] {
  const requests: Asked[] = [];

  /** Replaces React Native's `XMLHttpRequest`, whose work is done by native code. */
  class Request {
    onload = () => {};
    onerror = () => {};
    onabort = () => {};
    onprogress = (_: { loaded: number; total: number }) => {};
    upload = { onprogress: () => {} };
    status = 0;
    response = '';
    private asked: Asked = { method: '', url: '', headers: {}, body: undefined };
    private ended = false;

    open(method: string, url: string) {
      this.asked = { method, url, headers: {}, body: undefined };
    }

    setRequestHeader(name: string, value: string) {
      this.asked.headers[name] = value;
    }

    abort() {
      if (!this.ended) this.end(this.onabort);
    }

    async send(body: unknown) {
      this.asked.body = body;
      requests.push(this.asked);
      const given = await reply(this.asked, {
        go: () => this.upload.onprogress(),
        come: (loaded, total) => this.onprogress({ loaded, total }),
      });
      if (this.ended || given === 'no answer') return;
      if (given === 'no connection') return this.end(this.onerror);
      this.status = given.status;
      this.response = given.text;
      this.end(this.onload);
    }

    private end(tell: () => void) {
      this.ended = true;
      tell();
    }
  }
  Object.assign(globalThis, { XMLHttpRequest: Request });
  // Any other request fails, such as the one for the app's page in the store.
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Network request failed'));
  return requests;
}

/** A token that lasts this many seconds. The clock that made it may be ahead or behind. */
export function tokenFor(seconds: number, owner = 'user', clockAhead = 0) {
  const iat = Date.now() / 1000 + clockAhead;
  return ['head', btoa(JSON.stringify({ iat, exp: iat + seconds })), owner].join('.');
}
