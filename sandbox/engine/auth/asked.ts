import { createHash } from 'node:crypto';
import { bearerOf } from '../credentials';
import type { World } from '../world';
import { AuthFailure } from './auth_failure';
import { isLive } from './sessions';
import type { Session, User } from './tables';
import { readToken } from './tokens';

/** A request to the authentication service. */
export interface Asked {
  world: World;
  request: Request;
  query: URLSearchParams;
  body: Record<string, unknown>;
}

export interface SignedIn {
  world: World;
  user: Readonly<User>;
  session: Readonly<Session>;
}

export const text = (value: unknown): string => (typeof value === 'string' ? value : '');

export const emailOf = ({ body }: Asked): string => text(body.email).trim().toLowerCase();

export const hashOfVerifier = (verifier: string): string =>
  createHash('sha256').update(verifier).digest('base64url');

/** What the hash of the verifier must be; a "plain" challenge is the verifier itself. */
export function codeChallengeOf({ body }: Asked): string | null {
  const challenge = text(body.code_challenge);
  if (!challenge) return null;
  return body.code_challenge_method === 'plain' ? hashOfVerifier(challenge) : challenge;
}

const isOnThisMachine = (address: string): boolean =>
  URL.canParse(address) && ['localhost', '127.0.0.1'].includes(new URL(address).hostname);

/** Where a mailed link leads in the end: where the application says, or where it runs. */
export function landingOf({ query, request }: Asked): string | null {
  const candidates = [query.get('redirect_to'), request.headers.get('origin')];
  return candidates.find((address) => address && isOnThisMachine(address)) ?? null;
}

export function signedIn({ request, world }: Asked): SignedIn {
  const token = bearerOf(request);
  if (!token) throw new AuthFailure(401, 'no_authorization', 'This endpoint requires a valid Bearer token');
  const claims = readToken(token, world.signingKey);
  const hasEnded = Number(claims?.exp) * 1000 < world.clock.milliseconds();
  if (!claims || hasEnded) {
    const fault = hasEnded ? 'token has invalid claims: token is expired' : 'token is malformed';
    throw new AuthFailure(403, 'bad_jwt', `invalid JWT: unable to parse or verify signature, ${fault}`);
  }
  const session = world.tables.sessions.get(text(claims.session_id));
  const user = world.tables.users.get(session?.userId);
  if (!session || !user || !isLive(world.tables, session)) {
    throw new AuthFailure(403, 'session_not_found', 'Session from session_id claim in JWT does not exist');
  }
  return { world, session, user };
}
