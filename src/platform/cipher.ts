import {
  ab2str,
  Buffer,
  createCipheriv,
  createDecipheriv,
  createHash,
  randomBytes,
  stringToBuffer,
} from 'react-native-quick-crypto';

const MAGIC = 'Salted__';

/** Key and initialization vector, as OpenSSL derives them. */
function secretsOf(passphrase: string, salt: Buffer) {
  const secret = Buffer.concat([Buffer.from(passphrase, 'utf8'), salt]);
  let block = Buffer.alloc(0);
  let derived = Buffer.alloc(0);
  while (derived.length < 48) {
    const hash = createHash('md5')
      .update(Buffer.concat([block, secret]))
      .digest();
    block = Buffer.from(hash);
    derived = Buffer.concat([derived, block]);
  }
  return [derived.subarray(0, 32), derived.subarray(32, 48)] as const;
}

/**
 * Decrypts OpenSSL's salted format: Base64 of "Salted__", 8 bytes of salt, AES-256-CBC. Throws for
 * any other text. Every step over the whole text is native: `Buffer` converts in JavaScript, which
 * would block the thread and freeze a phone for seconds.
 */
export function openSalted(base64: string, passphrase: string): string {
  const sealed = Buffer.from(stringToBuffer(base64, 'base64'));
  if (sealed.subarray(0, 8).toString('latin1') !== MAGIC) throw new Error('No salted text');

  const cipher = createDecipheriv('aes-256-cbc', ...secretsOf(passphrase, sealed.subarray(8, 16)));
  const opened = new Uint8Array(sealed.length);
  const body = cipher.update(sealed.subarray(16));
  const end = cipher.final();
  opened.set(body);
  opened.set(end, body.length);
  return ab2str(opened.buffer, 'utf8', 0, body.length + end.length);
}

/** Encrypts a short text in the same format, with a random salt. */
export function sealSalted(text: string, passphrase: string): string {
  const salt = randomBytes(8);
  const cipher = createCipheriv('aes-256-cbc', ...secretsOf(passphrase, salt));
  const body = cipher.update(Buffer.from(text, 'utf8'));
  return Buffer.concat([Buffer.from(MAGIC), salt, body, cipher.final()]).toString('base64');
}
