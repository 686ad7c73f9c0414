import type { Tables } from '../../tables';
import type { World } from '../world';
import { AuthFailure } from './auth_failure';
import type { Session, User } from './tables';
import { isSealOf, seal, signToken } from './tokens';
import { userAnswer } from './user_answer';

const accessTokenSeconds = 3600;
/** How long a refresh token that has been used may be used again, for answers that got lost. */
const reuseSeconds = 10;

/** Whether a session still opens anything: not ended, its device not revoked, its account active. */
export function isLive(tables: Tables, session: Readonly<Session>): boolean {
  return (
    session.endedAt === null &&
    !tables.devices.get(session.deviceId)?.revokedAt &&
    tables.profiles.get(session.userId)?.status === 'ACTIVE'
  );
}

export function startSession(world: World, user: Readonly<User>, method: string): object {
  const now = world.clock.now();
  const session = world.tables.sessions.insert({
    userId: user.id,
    level: 'aal1',
    methods: [{ method, timestamp: Math.floor(world.clock.milliseconds() / 1000) }],
    refreshCount: 0,
    refreshedAt: now,
    deviceId: null,
    holdsAccount: false,
    lastActivityAt: now,
    createdAt: now,
    endedAt: null,
  });
  world.tables.users.update(user.id, { lastSignInAt: now });
  return sessionAnswer(world, session);
}

/** Ends logins. The account stays with their device until it is freed or taken over. */
export function endSessions(world: World, matches: (session: Readonly<Session>) => boolean): void {
  const { sessions } = world.tables;
  for (const { id } of sessions.where((session) => session.endedAt === null && matches(session))) {
    sessions.update(id, { endedAt: world.clock.now() });
  }
}

/** The tokens of a session as the client keeps them. */
export function sessionAnswer(world: World, session: Readonly<Session>): object {
  const user = world.tables.users.get(session.userId);
  if (!user) throw new AuthFailure(403, 'user_not_found', 'User from sub claim in JWT does not exist');
  const issuedAt = Math.floor(world.clock.milliseconds() / 1000);
  const expiresAt = issuedAt + accessTokenSeconds;
  const accessToken = signToken(
    {
      sub: user.id,
      aud: 'authenticated',
      role: 'authenticated',
      email: user.email,
      phone: '',
      app_metadata: { provider: 'email', providers: ['email'] },
      user_metadata: user.metadata,
      is_anonymous: false,
      session_id: session.id,
      aal: session.level,
      amr: session.methods,
      iat: issuedAt,
      exp: expiresAt,
    },
    world.signingKey,
  );
  return {
    access_token: accessToken,
    token_type: 'bearer',
    expires_in: accessTokenSeconds,
    expires_at: expiresAt,
    refresh_token: refreshTokenOf(session, world.signingKey),
    user: userAnswer(world.tables, user),
  };
}

/** Refresh tokens are numbered and sealed, so that none needs to be stored. */
function refreshTokenOf({ id, refreshCount }: Readonly<Session>, key: string): string {
  const content = `${id}.${refreshCount}`;
  return `${content}.${seal(`refresh ${content}`, key)}`;
}

export function mustBeLetIn(user: Readonly<User> | undefined): void {
  if (user?.isBanned) throw new AuthFailure(400, 'user_banned', 'User is banned');
}

export function renewSession(world: World, refreshToken: string): object {
  const { sessions, users } = world.tables;
  const [id, number, signature] = refreshToken.split('.');
  if (!id || !number || !signature) {
    throw new AuthFailure(400, 'validation_failed', 'Refresh token is not valid');
  }
  const session = sessions.get(id);
  const isGenuine = isSealOf(signature, `refresh ${id}.${number}`, world.signingKey);
  if (!isGenuine || !session || session.endedAt) {
    throw new AuthFailure(400, 'refresh_token_not_found', 'Invalid Refresh Token: Refresh Token Not Found');
  }

  mustBeLetIn(users.get(session.userId));
  const successors = session.refreshCount - Number(number);
  if (successors <= 0) {
    const renewed = { refreshCount: Number(number) + 1, refreshedAt: world.clock.now() };
    return sessionAnswer(world, sessions.update(id, renewed));
  }
  // The token before the current one stays good until the client has shown that it received its successor.
  if (successors === 1 || session.refreshedAt > world.clock.now({ seconds: -reuseSeconds })) {
    return sessionAnswer(world, session);
  }
  throw new AuthFailure(400, 'refresh_token_already_used', 'Invalid Refresh Token: Already Used');
}
