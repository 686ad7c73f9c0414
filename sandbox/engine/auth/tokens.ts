import { createHmac, timingSafeEqual } from 'node:crypto';

export type Claims = Record<string, unknown>;

const encode = (value: object): string => Buffer.from(JSON.stringify(value)).toString('base64url');

export const seal = (text: string, key: string): string =>
  createHmac('sha256', key).update(text).digest('base64url');

export function isSealOf(given: string, text: string, key: string): boolean {
  const expected = Buffer.from(seal(text, key));
  const received = Buffer.from(given);
  return received.length === expected.length && timingSafeEqual(received, expected);
}

/** A JSON web token (HS256). */
export function signToken(claims: Claims, key: string): string {
  const content = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`;
  return `${content}.${seal(content, key)}`;
}

/** The claims of a token that was signed here, expired or not; nothing for any other text. */
export function readToken(token: string, key: string): Claims | null {
  const [header, payload, signature, ...rest] = token.split('.');
  if (!header || !payload || !signature || rest.length > 0) return null;
  if (!isSealOf(signature, `${header}.${payload}`, key)) return null;
  return JSON.parse(Buffer.from(payload, 'base64url').toString());
}
