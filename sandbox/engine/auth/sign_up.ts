import { randomUUID } from 'node:crypto';
import { longestPassword } from '../../../contract/access/new_password';
import type { World } from '../world';
import { AuthFailure } from './auth_failure';
import { sendProof } from './mail_proofs';
import { hashPassword, weaknessOf } from './passwords';
import { userAnswer } from './user_answer';

export interface SignUp {
  email: string;
  password: string;
  metadata: Record<string, unknown>;
  codeChallenge: string | null;
  landing: string | null;
}

export function mustBeEmail(email: string): void {
  if (email.length <= 254 && /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) return;
  throw new AuthFailure(400, 'validation_failed', 'Unable to validate email address: invalid format');
}

export function mustBeStrong(password: string): void {
  if (Buffer.byteLength(password) > longestPassword) {
    throw new AuthFailure(
      400,
      'validation_failed',
      `Password cannot be longer than ${longestPassword} characters`,
    );
  }
  const weakness = weaknessOf(password);
  if (!weakness) return;
  const details = { weak_password: { reasons: [weakness.reason] } };
  throw new AuthFailure(422, 'weak_password', weakness.message, details);
}

export function signUp(world: World, { email, password, metadata, codeChallenge, landing }: SignUp): object {
  const { users } = world.tables;
  mustBeEmail(email);
  mustBeStrong(password);

  const existing = users.find((user) => user.email === email);
  const now = world.clock.now();
  const newcomer = {
    id: randomUUID(),
    email,
    emailConfirmedAt: null,
    newEmail: null,
    metadata,
    lastSignInAt: null,
    createdAt: now,
    updatedAt: now,
  };
  // Whoever asks about somebody else's address learns nothing but that no mail will come.
  if (existing?.emailConfirmedAt) {
    return { ...userAnswer(world.tables, { ...newcomer, passwordHash: '' }), identities: [] };
  }
  const user = existing ?? users.insert({ ...newcomer, passwordHash: hashPassword(password) });
  if (!existing) world.capabilities.welcome(world, user);
  sendProof(world, user, { purpose: 'signup', codeChallenge, landing });
  return userAnswer(world.tables, user);
}
