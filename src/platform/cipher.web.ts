import { cbc } from '@noble/ciphers/aes.js';
import { md5 } from '@noble/hashes/legacy.js';
import { concatBytes, randomBytes, utf8ToBytes } from '@noble/hashes/utils.js';

const MAGIC = 'Salted__';

/** Not Web Crypto: `crypto.subtle` is missing on plain http addresses. */
function cipherOf(passphrase: string, salt: Uint8Array) {
  const secret = concatBytes(utf8ToBytes(passphrase), salt);
  let block = new Uint8Array();
  let derived = new Uint8Array();
  while (derived.length < 48) {
    block = Uint8Array.from(md5(concatBytes(block, secret)));
    derived = Uint8Array.from(concatBytes(derived, block));
  }
  return cbc(derived.subarray(0, 32), derived.subarray(32, 48));
}

/**
 * Decrypts OpenSSL's salted format: Base64 of "Salted__", 8 bytes of salt, AES-256-CBC. Throws for
 * any other text.
 */
export function openSalted(base64: string, passphrase: string): string {
  const sealed = Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
  if (String.fromCharCode(...sealed.subarray(0, 8)) !== MAGIC) throw new Error('No salted text');
  const opened = cipherOf(passphrase, sealed.subarray(8, 16)).decrypt(sealed.subarray(16));
  return new TextDecoder('utf-8', { fatal: true }).decode(opened);
}

/** Encrypts a short text in the same format, with a random salt. */
export function sealSalted(text: string, passphrase: string): string {
  const salt = randomBytes(8);
  const body = cipherOf(passphrase, salt).encrypt(utf8ToBytes(text));
  return btoa(String.fromCharCode(...concatBytes(utf8ToBytes(MAGIC), salt, body)));
}
