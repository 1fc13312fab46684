import multipart from '@fastify/multipart';
import statics from '@fastify/static';
import Fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify';
import { existsSync } from 'node:fs';
import { Readable } from 'node:stream';
import { createGzip } from 'node:zlib';

import { serveLive } from './live';
import { Refusal, type Call } from './operation';
import { features } from './operations';
import { endTokens, readToken, seal } from './protocol';
import type { SentFile } from './records';
import { createStore } from './store';

type Options = {
  /** 0 takes any free port. */
  port: number;
  /** The address on which it listens; by default only this machine reaches it. */
  host?: string;
  /** The built web app, served on the same address. */
  webFolder?: string;
  /** How many members the sample registry holds. */
  members?: number;
};

/** Whether an operation works without a sign-in. */
const isOpen = (path: string) =>
  path === 'v1/common/pincodes/:pincode' ||
  (path.startsWith('v1/auth/') && path !== 'v1/auth/refresh_token');

/** A list is sent as "name[]", once for each of its values. */
const queryOf = (query: object) =>
  Object.fromEntries(
    Object.entries(query).map(([name, value]) =>
      name.endsWith('[]') ? [name.slice(0, -2), [value].flat()] : [name, value],
    ),
  );

/**
 * A KX service for this machine. It has the interface of the real one, and keeps what it is sent
 * while it runs. It refuses only what the real one is known to refuse, and what would only seem to
 * succeed.
 */
export async function createService({
  port,
  host = '127.0.0.1',
  webFolder,
  members = 400,
}: Options) {
  const store = createStore(members);
  const server = Fastify({ bodyLimit: 50_000_000 });
  await serveLive(server, store);
  await server.register(multipart, {
    attachFieldsToBody: 'keyValues',
    onFile: async (part) => {
      const bytes = await part.toBuffer();
      part.value = { name: part.filename, type: part.mimetype, bytes } satisfies SentFile;
    },
  });

  const answer = (reply: FastifyReply, status: number, body: object | string) =>
    reply
      .code(status)
      .type('text/plain')
      .send(typeof body === 'string' ? body : seal(body));

  for (const [name, operation] of features.flatMap((feature) => Object.entries(feature))) {
    const [method, path] = name.split(' ');
    server.route({
      method,
      url: `/api/${path}`,
      handler: async (request: FastifyRequest, reply) => {
        const userId = readToken(request.headers['x-access-token']);
        const user = store.users.find(({ id }) => id === userId);
        if (!user && !isOpen(path)) return answer(reply, 403, { message: 'Please sign in again' });
        const call = {
          store,
          user,
          path: request.params,
          query: queryOf(request.query as object),
          body: request.body,
        } as Call;
        try {
          return answer(reply, 200, await operation(call));
        } catch (refusal) {
          if (!(refusal instanceof Refusal)) throw refusal;
          return answer(reply, refusal.status, { message: refusal.message });
        }
      },
    });
  }

  if (webFolder && existsSync(webFolder)) {
    await server.register((web) => serveApp(web, webFolder));
  }

  const address = await server.listen({ port, host });
  return {
    address,
    store,
    endTokens,
    close: () => server.close(),
  };
}

/** Serves the built web app, compressed and with caching: it is also tried on slow connections. */
async function serveApp(web: FastifyInstance, root: string) {
  web.addHook('onSend', async (request, reply, file) => {
    const packs = /gzip/.test(request.headers['accept-encoding'] ?? '');
    const type = String(reply.getHeader('content-type'));
    if (!packs || !(file instanceof Readable) || !/javascript|html|font/.test(type)) return file;
    reply.removeHeader('content-length').header('content-encoding', 'gzip');
    return file.pipe(createGzip());
  });
  await web.register(statics, {
    root,
    cacheControl: false,
    // All files but these have a content hash in their name, and can be cached for ever.
    setHeaders: (reply, path) => {
      const lasts = !/\.(html|ico|json)$/.test(path);
      reply.setHeader('cache-control', lasts ? 'max-age=31536000, immutable' : 'no-cache');
    },
  });
}

export type Service = Awaited<ReturnType<typeof createService>>;
