import { type Asked, codeChallengeOf, emailOf, landingOf } from './asked';
import { AuthFailure } from './auth_failure';
import { acceptProof, sendProof } from './mail_proofs';
import { startSession } from './sessions';
import { spendSignIn, spendTry } from './sign_in_budget';

const halfDone = 'Confirmation link accepted. Please proceed to confirm link sent to the other email';

/** A link to this service itself, as it mails them until it is told otherwise, leads back to the application. */
export function openLink(asked: Asked): Response {
  const { world, query } = asked;
  const landing = new URL(landingOf(asked) ?? '/', asked.request.url);
  try {
    const proof = world.tables.mailProofs.get(query.get('token'));
    const user = acceptProof(world, proof);
    if (!user) landing.hash = new URLSearchParams({ message: halfDone }).toString();
    else if (proof?.codeChallenge) {
      const { codeChallenge } = proof;
      const expiresAt = world.clock.now({ minutes: 5 });
      const code = world.tables.signInCodes.insert({ userId: user.id, codeChallenge, expiresAt });
      landing.searchParams.set('code', code.id);
    }
  } catch (failure) {
    if (!(failure instanceof AuthFailure)) throw failure;
    const error = { error: 'access_denied', error_code: failure.code, error_description: failure.message };
    for (const [name, value] of Object.entries(error)) landing.searchParams.set(name, value);
    landing.hash = new URLSearchParams(error).toString();
  }
  return Response.redirect(landing, 303);
}

/** The six digits were typed, or the application opened the link itself. */
export function verifyProof(asked: Asked): object {
  const { world, body } = asked;
  const { mailProofs } = world.tables;
  // Six digits are soon guessed.
  if (!body.token_hash) {
    spendSignIn(asked.request, world);
    spendTry(emailOf(asked), world);
  }
  if (!body.token && !body.token_hash) {
    throw new AuthFailure(400, 'validation_failed', 'Verify requires either a token or a token hash');
  }
  const purpose = body.type === 'email' ? 'signup' : body.type;
  const proof = mailProofs.find((each) => {
    if (each.purpose !== purpose) return false;
    if (body.token_hash) return each.id === body.token_hash;
    return each.address === emailOf(asked) && each.code === body.token;
  });
  const user = acceptProof(world, proof);
  return user ? startSession(world, user, 'otp') : { code: '200', msg: halfDone };
}

export function resendMail(asked: Asked): object {
  const { mailProofs, users } = asked.world.tables;
  const purpose = asked.body.type === 'email_change' ? 'email_change' : 'signup';
  const user = users.find(({ email }) => email === emailOf(asked));
  const isOpen = purpose === 'signup' ? !user?.emailConfirmedAt : user?.newEmail;
  if (!user || !isOpen) return {};
  const earlier = mailProofs.find((proof) => proof.userId === user.id && proof.purpose === purpose);
  const codeChallenge = earlier?.codeChallenge ?? null;
  sendProof(asked.world, user, { purpose, codeChallenge, landing: landingOf(asked) });
  return {};
}

export function mailRecovery(asked: Asked): object {
  const user = asked.world.tables.users.find(({ email }) => email === emailOf(asked));
  const codeChallenge = codeChallengeOf(asked);
  if (user) sendProof(asked.world, user, { purpose: 'recovery', codeChallenge, landing: landingOf(asked) });
  return {};
}
