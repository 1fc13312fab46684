import websocket from '@fastify/websocket';
import type { FastifyInstance } from 'fastify';

import { decryptDistrict, readToken } from './protocol';
import type { Store } from './store';

type Watcher = { district: string; socket: Pick<WebSocket, 'send'> };

const watchers = new WeakMap<Store, Set<Watcher>>();

/** A websocket for each screen that lists the stagnant members of a district. */
export async function serveLive(server: FastifyInstance, store: Store) {
  const open = new Set<Watcher>();
  watchers.set(store, open);
  await server.register(websocket);
  server.get<{ Querystring: { district: string } }>(
    '/ws',
    {
      websocket: true,
      preValidation: async ({ headers }, reply) => {
        if (!readToken(headers['sec-websocket-protocol'])) await reply.code(403).send();
      },
    },
    (socket, { query }) => {
      const watcher = { district: decryptDistrict(query.district), socket };
      open.add(watcher);
      socket.on('close', () => open.delete(watcher));
    },
  );
}

/** Tells everyone who watches the district that these members leave the stagnant list. */
export function notifyMembersLeft(
  store: Store,
  district: string | null | undefined,
  memberKeys: number[],
) {
  for (const watcher of watchers.get(store) ?? []) {
    if (watcher.district === district) watcher.socket.send(JSON.stringify(memberKeys));
  }
}
