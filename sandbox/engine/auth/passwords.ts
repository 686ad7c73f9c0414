import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import { shortestPassword } from '../../../contract/access/new_password';

const keyLength = 32;

export function hashPassword(password: string): string {
  const salt = randomBytes(16).toString('hex');
  return `${salt}:${scryptSync(password, salt, keyLength).toString('hex')}`;
}

export function isPassword(password: string, hash: string): boolean {
  const [salt = '', key = ''] = hash.split(':');
  return timingSafeEqual(scryptSync(password, salt, keyLength), Buffer.from(key, 'hex'));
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
