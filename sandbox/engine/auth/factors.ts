import type { World } from '../world';
import type { SignedIn } from './asked';
import { AuthFailure } from './auth_failure';
import { endSessions, sessionAnswer } from './sessions';
import type { Factor } from './tables';
import { isTotpCode, newTotpSecret } from './totp';

const challengeMinutes = 5;

function factorOf({ world, user }: SignedIn, id: string) {
  const factor = world.tables.factors.get(id);
  if (factor?.userId !== user.id) throw new AuthFailure(404, 'mfa_factor_not_found', 'Factor not found');
  return factor;
}

function mustHaveSecondFactor({ session }: SignedIn, status: number, purpose: string): void {
  if (session.level === 'aal2') return;
  throw new AuthFailure(status, 'insufficient_aal', `AAL2 required to ${purpose}`);
}

export function enrolFactor(asked: SignedIn, { type, friendlyName }: { type: string; friendlyName: string }) {
  const { factors } = asked.world.tables;
  if (type !== 'totp') throw new AuthFailure(400, 'validation_failed', 'factor_type needs to be totp');
  const existing = factors.where((factor) => factor.userId === asked.user.id);
  if (existing.some((factor) => factor.friendlyName === friendlyName)) {
    const message = `A factor with the friendly name "${friendlyName}" for this user already exists`;
    throw new AuthFailure(422, 'mfa_factor_name_conflict', message);
  }
  if (existing.some((factor) => factor.verified)) mustHaveSecondFactor(asked, 403, 'enroll a new factor');

  const now = asked.world.clock.now();
  const secret = newTotpSecret();
  const { id } = factors.insert({
    userId: asked.user.id,
    friendlyName,
    secret,
    verified: false,
    createdAt: now,
    updatedAt: now,
  });
  const uri = `otpauth://totp/Tuvela:${asked.user.email}?algorithm=SHA1&digits=6&issuer=Tuvela&period=30&secret=${secret}`;
  return { id, type: 'totp', friendly_name: friendlyName, totp: { qr_code: '', secret, uri } };
}

export function challengeFactor(asked: SignedIn, factorId: string) {
  const { id } = factorOf(asked, factorId);
  const expiresAt = asked.world.clock.now({ minutes: challengeMinutes });
  const challenge = asked.world.tables.factorChallenges.insert({ factorId: id, expiresAt });
  return { id: challenge.id, type: 'totp', expires_at: Math.floor(Date.parse(expiresAt) / 1000) };
}

/** Raises the session to the second-factor level and answers its new tokens. */
export function verifyFactor(asked: SignedIn, factorId: string, challengeId: string, code: string) {
  const { world, user, session } = asked;
  const { factors, factorChallenges, sessions } = world.tables;
  const factor = factorOf(asked, factorId);
  const challenge = factorChallenges.get(challengeId);
  if (challenge?.factorId !== factor.id) {
    const message = 'MFA factor with the provided challenge ID not found';
    throw new AuthFailure(422, 'mfa_factor_not_found', message);
  }
  if (challenge.expiresAt < world.clock.now()) {
    throw new AuthFailure(
      422,
      'mfa_challenge_expired',
      'MFA challenge has expired, verify against another challenge',
    );
  }
  // The phone with the authenticator application doesn't follow when an operator moves the clock.
  if (!isTotpCode(code, factor.secret, Date.now())) {
    throw new AuthFailure(422, 'mfa_verification_failed', 'Invalid TOTP code entered');
  }

  factorChallenges.remove(challenge.id);
  factors.update(factor.id, { verified: true, updatedAt: world.clock.now() });
  for (const other of factors.where((each) => each.userId === user.id && !each.verified))
    factors.remove(other.id);
  endSessions(world, (each) => each.userId === user.id && each.level === 'aal1' && each.id !== session.id);
  const timestamp = Math.floor(world.clock.milliseconds() / 1000);
  const methods = [...session.methods, { method: 'totp', timestamp }];
  return sessionAnswer(world, sessions.update(session.id, { level: 'aal2', methods }));
}

export function removeFactor(asked: SignedIn, factorId: string) {
  const factor = factorOf(asked, factorId);
  if (factor.verified) mustHaveSecondFactor(asked, 422, 'unenroll verified factor');
  dropFactor(asked.world, factor);
  return { id: factor.id };
}

function dropFactor(
  { tables: { factors, sessions } }: World,
  { id, userId, verified }: Readonly<Factor>,
): void {
  factors.remove(id);
  if (!verified) return;
  for (const session of sessions.where((each) => each.userId === userId))
    sessions.update(session.id, { level: 'aal1' });
}

/** For somebody who can't prove her second factor any more, once an agent knows that it is her. */
export function dropFactorsOf(world: World, userId: string): void {
  for (const factor of world.tables.factors.where((each) => each.userId === userId))
    dropFactor(world, factor);
}
