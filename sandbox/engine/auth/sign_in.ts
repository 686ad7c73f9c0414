import { type Asked, emailOf, hashOfVerifier, text } from './asked';
import { AuthFailure } from './auth_failure';
import { isPassword } from './passwords';
import { mustBeLetIn, renewSession, startSession } from './sessions';
import { spendSignIn } from './sign_in_budget';

/** The ways to a session. */
const grants: Record<string, (asked: Asked) => object> = {
  password(asked) {
    const user = asked.world.tables.users.find(({ email }) => email === emailOf(asked));
    if (!user || !isPassword(text(asked.body.password), user.passwordHash)) {
      throw new AuthFailure(400, 'invalid_credentials', 'Invalid login credentials');
    }
    mustBeLetIn(user);
    if (!user.emailConfirmedAt) throw new AuthFailure(400, 'email_not_confirmed', 'Email not confirmed');
    return startSession(asked.world, user, 'password');
  },

  refresh_token: ({ world, body }) => renewSession(world, text(body.refresh_token)),

  pkce({ world, body }) {
    const { signInCodes, users } = world.tables;
    const code = signInCodes.get(text(body.auth_code));
    const user = users.get(code?.userId);
    if (!code || !user || code.expiresAt < world.clock.now()) {
      throw new AuthFailure(404, 'flow_state_not_found', 'invalid flow state, no valid flow state found');
    }
    if (code.codeChallenge !== hashOfVerifier(text(body.code_verifier))) {
      const message = 'code challenge does not match previously saved code verifier';
      throw new AuthFailure(400, 'bad_code_verifier', message);
    }
    signInCodes.remove(code.id);
    return startSession(world, user, 'otp');
  },
};

export function signIn(asked: Asked): object {
  spendSignIn(asked.request, asked.world);
  const name = asked.query.get('grant_type') ?? '';
  const grant = Object.hasOwn(grants, name) ? grants[name] : undefined;
  if (!grant) throw new AuthFailure(400, 'invalid_credentials', 'unsupported_grant_type');
  return grant(asked);
}
