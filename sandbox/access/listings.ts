import { totpCode } from '../engine/auth/totp';
import type { Listing } from '../engine/implementation';

export const accessListings: Record<string, Listing> = {
  second_factor_codes: {
    title: 'Codes that authenticator applications show now',
    rows: ({ factors, users }) =>
      factors.all().map(({ userId, secret }) => ({
        account: users.get(userId)?.email ?? null,
        code: totpCode(secret, Date.now()),
      })),
  },
};
