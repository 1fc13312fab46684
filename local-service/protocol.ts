import { createCipheriv, createDecipheriv, createHash, createHmac, randomBytes } from 'node:crypto';

/** The passphrase of the app's build for this service, see `.env`. */
const answerKey = () => process.env.EXPO_PUBLIC_KX_ANSWER_KEY!;

/** Key and initialization vector of OpenSSL's salted format. */
function secretsOf(passphrase: string, salt: Buffer) {
  const derived: Buffer[] = [];
  for (let block = Buffer.alloc(0); derived.length < 3; derived.push(block)) {
    block = createHash('md5')
      .update(Buffer.concat([block, Buffer.from(passphrase), salt]))
      .digest();
  }
  const secret = Buffer.concat(derived);
  return [secret.subarray(0, 32), secret.subarray(32)] as const;
}

/**
 * Encrypts a response as the service does: salted AES as Base64, with three filler characters after
 * the eighth.
 */
export function seal(value: unknown): string {
  const salt = randomBytes(8);
  const cipher = createCipheriv('aes-256-cbc', ...secretsOf(answerKey(), salt));
  const text = Buffer.concat([
    Buffer.from('Salted__'),
    salt,
    cipher.update(JSON.stringify(value), 'utf8'),
    cipher.final(),
  ]).toString('base64');
  return `${text.slice(0, 8)}K3x${text.slice(8)}`;
}

/** Decrypts the district in the websocket's URL. */
export function decryptDistrict(sealed: string): string {
  const key = process.env.EXPO_PUBLIC_KX_WISHLIST_KEY!;
  const bytes = Buffer.from(sealed, 'base64');
  const cipher = createDecipheriv('aes-256-cbc', ...secretsOf(key, bytes.subarray(8, 16)));
  return Buffer.concat([cipher.update(bytes.subarray(16)), cipher.final()]).toString('utf8');
}

const TOKEN_SECONDS = 3600;
let tokenKey = randomBytes(32);

/** Invalidates all tokens issued so far. */
export const endTokens = () => {
  tokenKey = randomBytes(32);
};

const part = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
const sign = (text: string) => createHmac('sha256', tokenKey).update(text).digest('base64url');

export function createToken(userId: number): string {
  const iat = Math.floor(Date.now() / 1000);
  const exp = iat + TOKEN_SECONDS;
  const text = `${part({ alg: 'HS256', typ: 'JWT' })}.${part({ userId, iat, exp })}`;
  return `${text}.${sign(text)}`;
}

/** The user a valid token stands for. */
export function readToken(token: unknown): number | null {
  const [head, payload, signature] = String(token ?? '').split('.');
  if (!payload || signature !== sign(`${head}.${payload}`)) return null;
  const { userId, exp } = JSON.parse(Buffer.from(payload, 'base64url').toString());
  return exp * 1000 > Date.now() ? userId : null;
}
