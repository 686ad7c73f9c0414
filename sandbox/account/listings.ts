import type { Listing } from '../engine/implementation';

export const accountListings: Record<string, Listing> = {
  accounts: {
    title: 'Accounts',
    rows: ({ profiles, users, professionals, organisations, sessions }) =>
      profiles.all().map(({ id, fullName, kind, status, identityStatus }) => {
        const organisation = organisations.find(({ ownerUserId }) => ownerUserId === id);
        const session = sessions.find(({ userId, holdsAccount }) => userId === id && holdsAccount);
        return {
          name: fullName,
          email: users.get(id)?.email ?? null,
          kind,
          account: status,
          identity: identityStatus,
          application: (organisation ?? professionals.get(id))?.status ?? null,
          in_use: session?.lastActivityAt ?? null,
        };
      }),
  },
};
