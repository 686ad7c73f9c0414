import { readToken } from './auth/tokens';
import { Caller } from './caller';
import type { World } from './world';

/** The access token that came along; an application without a session sends its project's key instead. */
export function bearerOf(request: Request): string | null {
  const token = /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '')?.[1];
  return token && token !== request.headers.get('apikey') ? token : null;
}

export class InvalidToken extends Error {
  constructor(
    message: string,
    readonly hasEnded = false,
  ) {
    super(message);
  }
}

export function callerOf(request: Request, world: World): Caller {
  const token = bearerOf(request);
  if (!token) return new Caller(world.tables, world.clock);
  const claims = readToken(token, world.signingKey);
  if (typeof claims?.session_id !== 'string') throw new InvalidToken('JWSError JWSInvalidSignature');
  if (Number(claims.exp) * 1000 < world.clock.milliseconds()) throw new InvalidToken('JWT expired', true);
  return new Caller(world.tables, world.clock, claims.session_id, claims.aal === 'aal2');
}
