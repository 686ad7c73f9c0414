import { type Asked, codeChallengeOf, emailOf, landingOf, signedIn } from './asked';
import { AuthFailure } from './auth_failure';
import { sendProof } from './mail_proofs';
import { hashPassword, isPassword } from './passwords';
import { endSessions } from './sessions';
import { mustBeEmail, mustBeStrong } from './sign_up';
import type { User } from './tables';
import { userAnswer } from './user_answer';

/** Changes the password, the metadata or the address; an address only once its new mailbox has been proved. */
export function updateUser(asked: Asked): object {
  const { world, user, session } = signedIn(asked);
  const { factors, users } = world.tables;
  const { password, data } = asked.body;
  const changes: Partial<User> = { updatedAt: world.clock.now() };
  const newEmail = emailOf(asked);
  const isNewAddress = newEmail !== '' && newEmail !== user.email;
  // Whoever holds the mailbox alone doesn't get into an account with a second factor.
  const hasFactor = factors.find((factor) => factor.userId === user.id && factor.verified);
  if (hasFactor && session.level !== 'aal2' && (isNewAddress || typeof password === 'string')) {
    const message = 'AAL2 session is required to update email or password when MFA is enabled.';
    throw new AuthFailure(401, 'insufficient_aal', message);
  }
  if (typeof password === 'string') {
    mustBeStrong(password);
    if (isPassword(password, user.passwordHash)) {
      throw new AuthFailure(422, 'same_password', 'New password should be different from the old password.');
    }
    changes.passwordHash = hashPassword(password);
  }
  if (typeof data === 'object') changes.metadata = { ...user.metadata, ...data };

  if (isNewAddress) {
    mustBeEmail(newEmail);
    if (users.find(({ email }) => email === newEmail)) {
      throw new AuthFailure(
        422,
        'email_exists',
        'A user with this email address has already been registered',
      );
    }
    const codeChallenge = codeChallengeOf(asked);
    sendProof(
      world,
      { ...user, newEmail },
      { purpose: 'email_change', codeChallenge, landing: landingOf(asked) },
    );
    changes.newEmail = newEmail;
  }

  const updated = users.update(user.id, changes);
  if (changes.passwordHash) endSessions(world, (each) => each.userId === user.id && each.id !== session.id);
  return userAnswer(world.tables, updated);
}

export function signOut(asked: Asked): Response {
  const { world, user, session } = signedIn(asked);
  const scope = asked.query.get('scope') ?? 'global';
  if (!['global', 'local', 'others'].includes(scope)) {
    throw new AuthFailure(400, 'validation_failed', `Unsupported logout scope "${scope}"`);
  }
  endSessions(world, (each) => {
    const isInScope = scope === 'global' || (scope === 'local') === (each.id === session.id);
    return each.userId === user.id && isInScope;
  });
  return new Response(null, { status: 204 });
}
