import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import { shortestPassword } from '../../../contract/access/new_password';

const keyLength = 32;

/** The passwords that are known to fit, each behind its hash: finding it out is slow on purpose, and tests do it a lot. */
const fitting = new Set<string>();

export function hashPassword(password: string): string {
  const salt = randomBytes(16).toString('hex');
  const hash = `${salt}:${scryptSync(password, salt, keyLength).toString('hex')}`;
  fitting.add(hash + password);
  return hash;
}

export function isPassword(password: string, hash: string): boolean {
  if (fitting.has(hash + password)) return true;
  const [salt = '', key = ''] = hash.split(':');
  const fits = timingSafeEqual(scryptSync(password, salt, keyLength), Buffer.from(key, 'hex'));
  if (fits) fitting.add(hash + password);
  return fits;
}

/** Why a password is refused, in the authentication service's own terms. */
export function weaknessOf(password: string): { message: string; reason: 'length' | 'characters' } | null {
  if (password.length < shortestPassword) {
    return { message: `Password should be at least ${shortestPassword} characters.`, reason: 'length' };
  }
  if (!/\p{L}/u.test(password) || !/\d/.test(password)) {
    return { message: 'Password should contain letters and digits.', reason: 'characters' };
  }
  return null;
}
