import { deleteSecure, readSecure, writeSecure } from '../../../core/platform/secure_storage';
import { isLockHolder, setLockHolder } from './app_lock';

const keyOf = (userId: string, suffix: 'salt' | 'pin' | 'bio') => `tuvela.lock.${userId}.${suffix}` as const;

const saltLength = 16;

export interface StoredLock {
  biometricEnabled: boolean;
}

/** "lost" when there was one: a browser short of space may drop the PIN and keep the session. */
export async function readLock(userId: string): Promise<StoredLock | 'none' | 'lost'> {
  const pin = await readSecure(keyOf(userId, 'pin'));
  if (pin == null) return isLockHolder(userId) ? 'lost' : 'none';
  setLockHolder(userId);
  return { biometricEnabled: (await readSecure(keyOf(userId, 'bio'))) === '1' };
}

async function hashPin(salt: string, pin: string): Promise<string> {
  const hash = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(`${salt}:${pin}`));
  return Array.from(new Uint8Array(hash), (byte) => byte.toString(16).padStart(2, '0')).join('');
}

export async function writePin(userId: string, pin: string): Promise<void> {
  const bytes = crypto.getRandomValues(new Uint8Array(saltLength));
  const salt = btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_');
  await writeSecure(keyOf(userId, 'salt'), salt);
  await writeSecure(keyOf(userId, 'pin'), await hashPin(salt, pin));
  setLockHolder(userId);
}

export const writeBiometricChoice = (userId: string, enabled: boolean): Promise<void> =>
  writeSecure(keyOf(userId, 'bio'), enabled ? '1' : '0');

export async function isPinOf(userId: string, pin: string): Promise<boolean> {
  const salt = (await readSecure(keyOf(userId, 'salt'))) ?? '';
  return (await readSecure(keyOf(userId, 'pin'))) === (await hashPin(salt, pin));
}

export async function deleteLock(userId: string): Promise<void> {
  for (const suffix of ['pin', 'salt', 'bio'] as const) await deleteSecure(keyOf(userId, suffix));
}
