import { createHash } from 'node:crypto';
import type { IncomingMessage, Server } from 'node:http';
import type { Duplex } from 'node:stream';

import { openDistrict, readToken } from './protocol';
import type { Store } from './store';

type Watcher = { district: string; socket: Duplex };

const watchers = new WeakMap<Store, Set<Watcher>>();

const TEXT = 0x81;
const CLOSE = 0x88;

/** One unmasked frame, as servers send it. */
function frame(kind: number, text = '') {
  const bytes = Buffer.from(text);
  const isShort = bytes.length < 126;
  const head = Buffer.alloc(isShort ? 2 : 4);
  head[0] = kind;
  head[1] = isShort ? bytes.length : 126;
  if (!isShort) head.writeUInt16BE(bytes.length, 2);
  return Buffer.concat([head, bytes]);
}

function districtOf({ url = '', headers }: IncomingMessage) {
  const { pathname, searchParams } = new URL(url, 'http://localhost');
  if (pathname !== '/ws' || !readToken(headers['sec-websocket-protocol'])) return undefined;
  try {
    return openDistrict(searchParams.get('district') ?? '');
  } catch {
    return undefined;
  }
}

/** Lets the screens that list stagnant members watch a district, by a websocket each. */
export function serveLive(server: Server, store: Store) {
  const open = new Set<Watcher>();
  watchers.set(store, open);
  server.on('upgrade', (request: IncomingMessage, socket: Duplex) => {
    const district = districtOf(request);
    if (!district) return socket.end('HTTP/1.1 403 Forbidden\r\n\r\n');
    const accepted = createHash('sha1')
      .update(`${request.headers['sec-websocket-key']}258EAFA5-E914-47DA-95CA-C5AB0DC85B11`)
      .digest('base64');
    socket.write(
      [
        'HTTP/1.1 101 Switching Protocols',
        'Upgrade: websocket',
        'Connection: Upgrade',
        `Sec-WebSocket-Accept: ${accepted}`,
        `Sec-WebSocket-Protocol: ${request.headers['sec-websocket-protocol']}`,
        '\r\n',
      ].join('\r\n'),
    );
    const watcher = { district, socket };
    open.add(watcher);
    socket.on('data', ([kind]: Buffer) => {
      if (kind === CLOSE) socket.end(frame(CLOSE));
    });
    socket.on('error', () => socket.destroy());
    socket.on('close', () => open.delete(watcher));
  });
  return () => open.forEach(({ socket }) => socket.destroy());
}

/** Tells everyone who watches the district that these members leave the stagnant list. */
export function tellLeft(store: Store, district: string | null | undefined, memberKeys: number[]) {
  for (const watcher of watchers.get(store) ?? []) {
    if (watcher.district === district)
      watcher.socket.write(frame(TEXT, JSON.stringify(memberKeys)));
  }
}
