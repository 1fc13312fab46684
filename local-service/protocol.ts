import { createCipheriv, createHash, createHmac, randomBytes } from 'node:crypto';

/** The passphrase of the app's build for this service, see `.env`. */
const answerKey = () => process.env.EXPO_PUBLIC_KX_ANSWER_KEY ?? 'local-Answers.2026/kx+Sample!Key';

/** Seals an answer as the service does: salted AES as Base64, three fillers after eight letters. */
export function seal(value: unknown): string {
  const salt = randomBytes(8);
  const passphrase = Buffer.concat([Buffer.from(answerKey()), salt]);
  const derived: Buffer[] = [];
  for (let block = Buffer.alloc(0); derived.length < 3; derived.push(block)) {
    block = createHash('md5')
      .update(Buffer.concat([block, passphrase]))
      .digest();
  }
  const secret = Buffer.concat(derived);
  const cipher = createCipheriv('aes-256-cbc', secret.subarray(0, 32), secret.subarray(32));
  const text = Buffer.concat([
    Buffer.from('Salted__'),
    salt,
    cipher.update(JSON.stringify(value), 'utf8'),
    cipher.final(),
  ]).toString('base64');
  return `${text.slice(0, 8)}K3x${text.slice(8)}`;
}

const TOKEN_SECONDS = 3600;
let tokenKey = randomBytes(32);

/** From now on no token given so far is valid. */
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
