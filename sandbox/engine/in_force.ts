import type { Clock } from './clock';

interface Ending {
  expiresAt: string | null;
  revokedAt: string | null;
}

/** Whether what somebody has allowed still holds: it ends by itself, or when it is taken back. */
export const isInForce = ({ expiresAt, revokedAt }: Ending, clock: Clock): boolean =>
  revokedAt === null && (expiresAt === null || expiresAt > clock.now());
