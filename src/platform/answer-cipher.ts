import { Buffer, createDecipheriv, createHash } from 'react-native-quick-crypto';

/**
 * Opens a text in OpenSSL's salted format: Base64 of "Salted__", 8 bytes of salt, AES-256-CBC.
 * Throws when the text is none. Native, because script AES freezes a phone for seconds.
 */
export function openSalted(base64: string, passphrase: string): string {
  const sealed = Buffer.from(base64, 'base64');
  if (sealed.subarray(0, 8).toString('latin1') !== 'Salted__') throw new Error('No salted text');
  const secret = Buffer.concat([Buffer.from(passphrase, 'utf8'), sealed.subarray(8, 16)]);

  let block = Buffer.alloc(0);
  let derived = Buffer.alloc(0);
  while (derived.length < 48) {
    const hash = createHash('md5')
      .update(Buffer.concat([block, secret]))
      .digest();
    block = Buffer.from(hash);
    derived = Buffer.concat([derived, block]);
  }

  const cipher = createDecipheriv('aes-256-cbc', derived.subarray(0, 32), derived.subarray(32, 48));
  const opened = [cipher.update(sealed.subarray(16)), cipher.final()];
  return Buffer.concat(opened.map((part) => Buffer.from(part))).toString('utf8');
}
