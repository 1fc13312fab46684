import { createCipheriv, createHash } from 'node:crypto';
import { request } from 'node:http';
import type { Duplex } from 'node:stream';

import { createToken } from './protocol';
import { samples } from './registry';
import { createService } from './service';
import { fileCorrection } from './shared/corrections';
import { findMember } from './shared/members';

beforeEach(() => void jest.useRealTimers());

/** As "openssl enc -aes-256-cbc -md md5 -a" does it. */
function encryptDistrict(name: string) {
  const salt = Buffer.from('8 bytes!');
  const passphrase = Buffer.from(process.env.EXPO_PUBLIC_KX_WISHLIST_KEY!);
  const md5 = (...parts: Buffer[]) => createHash('md5').update(Buffer.concat(parts)).digest();
  const first = md5(passphrase, salt);
  const second = md5(first, passphrase, salt);
  const key = Buffer.concat([first, second]);
  const cipher = createCipheriv('aes-256-cbc', key, md5(second, passphrase, salt));
  const sealed = [Buffer.from('Salted__'), salt, cipher.update(name), cipher.final()];
  return encodeURIComponent(Buffer.concat(sealed).toString('base64'));
}

const watch = (address: string, token: string) =>
  new Promise<Duplex | number | undefined>((resolve) => {
    const headers = {
      connection: 'Upgrade',
      upgrade: 'websocket',
      'sec-websocket-version': '13',
      'sec-websocket-key': 'dGhlIHNhbXBsZSBub25jZQ==',
      'sec-websocket-protocol': token,
    };
    request(address, { headers })
      .on('upgrade', (_, socket) => resolve(socket))
      .on('response', ({ statusCode }) => resolve(statusCode))
      .end();
  });

test('a client that watches a district is told at once which members were corrected there', async () => {
  const { address, store, close } = await createService({ port: 0, members: 0 });
  const [nadia, puri] = ['NADIA', 'PURI'].map(
    (district) => `${address}/ws?district=${encryptDistrict(district)}`,
  );
  const here = (await watch(nadia, createToken(1))) as Duplex;
  const elsewhere = (await watch(puri, createToken(1))) as Duplex;
  const heard = new Promise<Buffer>((resolve) => here.once('data', resolve));
  const overheard = jest.fn();
  elsewhere.on('data', overheard);

  fileCorrection(store, store.users[0], findMember(store, samples.updatable), { memStatus: 2 });
  const [, length, ...text] = await heard;
  expect(Buffer.from(text).toString()).toBe(`[${samples.updatable}]`);
  expect(length).toBe(text.length);
  expect(overheard).not.toHaveBeenCalled();
  expect(await watch(nadia, 'no token')).toBe(403);
  expect(await watch(`${address}//`, createToken(1))).toBe(404);
  [here, elsewhere].forEach((socket) => socket.destroy());
  await close();
});
