import { type Claims, readToken, signToken } from '../engine/auth/tokens';
import type { World } from '../engine/world';

export interface Invitation {
  /** The same text for everybody who is to meet there, such as `call-…`. */
  room: string;
  userId: string;
  name: string;
}

/** Where the call server is, and the token that lets this person into this one room. */
export interface Place {
  url: string;
  token: string;
}

const longestCall = 6 * 3600;

export function placeInRoom(world: World, { room, userId, name }: Invitation): Place {
  const now = Math.floor(world.clock.milliseconds() / 1000);
  const video = { room, roomJoin: true };
  const claims = { sub: userId, name, video, nbf: now, exp: now + longestCall };
  return { url: world.callAddress, token: signToken(claims, world.signingKey) };
}

/** Whom a token lets into which room; nothing for a token that wasn't signed here, or is too old. */
export function invitationOf(token: string, world: World): Invitation | null {
  const claims: Claims | null = readToken(token, world.signingKey);
  const { room } = (claims?.video ?? {}) as { room?: unknown };
  if (!claims || typeof room !== 'string' || Number(claims.exp) * 1000 < world.clock.milliseconds())
    return null;
  return { room, userId: String(claims.sub), name: String(claims.name) };
}
