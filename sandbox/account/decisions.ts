import type { IdentityStatus } from '../../contract/account';
import type { Decision } from '../engine/implementation';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import type { Profile } from './tables';

/** People are named by their e-mail address. */
const people = (matches: (profile: Readonly<Profile>) => boolean) => (tables: Tables) =>
  tables.profiles.where(matches).map(({ id, fullName }) => {
    const email = tables.users.get(id)?.email ?? '';
    return { id: email, label: `${fullName} (${email})` };
  });

function profileOf(email: string, { tables }: World): Readonly<Profile> {
  return tables.profiles.mustGet(tables.users.find((user) => user.email === email)?.id ?? '');
}

function decideIdentity(email: string, world: World, identityStatus: IdentityStatus): void {
  const { id } = profileOf(email, world);
  const { profiles, identityDocuments } = world.tables;
  profiles.update(id, { identityStatus });
  const isAccepted = identityStatus === 'VERIFIED' || identityStatus === 'TO_CONFIRM';
  const status = isAccepted ? 'ACCEPTED' : identityStatus;
  if (status !== 'ACCEPTED' && status !== 'REJECTED' && status !== 'CORRECTIONS_REQUIRED') return;
  for (const document of identityDocuments.where(
    (each) => each.userId === id && each.status === 'SUBMITTED',
  )) {
    identityDocuments.update(document.id, { status });
  }
}

export const accountDecisions: Record<string, Decision> = {
  verify_identity: {
    title: 'Verify an identity',
    subjects: people(({ identityStatus }) => identityStatus !== 'VERIFIED'),
    decide: (email, world) => decideIdentity(email, world, 'VERIFIED'),
  },
  correct_identity: {
    title: 'Ask for a better identity document',
    subjects: people(({ identityStatus }) => identityStatus === 'SUBMITTED'),
    decide: (email, world) => decideIdentity(email, world, 'CORRECTIONS_REQUIRED'),
  },
  refuse_identity: {
    title: 'Refuse an identity',
    subjects: people(({ identityStatus }) => identityStatus === 'SUBMITTED'),
    decide: (email, world) => decideIdentity(email, world, 'REJECTED'),
  },
  confirm_identity_later: {
    title: 'Accept an identity document, but ask for the national card too',
    subjects: people(({ identityStatus }) => identityStatus === 'SUBMITTED'),
    decide: (email, world) => decideIdentity(email, world, 'TO_CONFIRM'),
  },
  expire_identity: {
    title: 'Let an identity document expire',
    subjects: people(
      ({ identityStatus }) => identityStatus === 'VERIFIED' || identityStatus === 'TO_CONFIRM',
    ),
    decide: (email, world) => decideIdentity(email, world, 'EXPIRED'),
  },
  suspend_identity: {
    title: 'Suspend an identity after a check',
    subjects: people(({ identityStatus }) => identityStatus !== 'SUSPENDED'),
    decide: (email, world) => decideIdentity(email, world, 'SUSPENDED'),
  },
  test_notifications: {
    title: 'Send somebody a notification, to see whether her phone shows it',
    subjects: people(({ status }) => status === 'ACTIVE'),
    decide: (email, world) =>
      world.notify(profileOf(email, world).id, { category: 'ACCOUNT', titleKey: 'notifTest' }),
  },
  warn_account: {
    title: 'Warn somebody',
    subjects: people(({ status }) => status === 'ACTIVE'),
    fields: { text: 'Why, and until when she has to answer' },
    decide(email, world, { text = '' }) {
      world.notify(profileOf(email, world).id, {
        category: 'ACCOUNT',
        titleKey: 'notifAccountWarning',
        priority: 'urgent',
      });
      world.sendMail({ to: email, text: `Avertissement de l'administration Tuvela. ${text}` });
    },
  },
  suspend_account: {
    title: 'Suspend an account',
    subjects: people(({ status }) => status === 'ACTIVE'),
    decide(email, world) {
      const { id } = profileOf(email, world);
      world.tables.profiles.update(id, { status: 'SUSPENDED' });
      world.notify(id, { category: 'ACCOUNT', titleKey: 'notifAccountSuspended', priority: 'urgent' });
    },
  },
  reactivate_account: {
    title: 'Reactivate an account',
    subjects: people(({ status }) => status === 'SUSPENDED'),
    decide(email, world) {
      const { id } = profileOf(email, world);
      world.tables.profiles.update(id, { status: 'ACTIVE' });
      world.notify(id, { category: 'ACCOUNT', titleKey: 'notifAccountReactivated' });
    },
  },
  ban_person: {
    title: 'Ban somebody from signing in, or let her in again',
    subjects: people(() => true),
    decide(email, world) {
      const { id } = profileOf(email, world);
      const { users } = world.tables;
      users.update(id, { isBanned: !users.get(id)?.isBanned });
    },
  },
  revoke_device: {
    title: 'Revoke a device',
    subjects: ({ devices, profiles }) =>
      devices
        .where(({ revokedAt }) => revokedAt === null)
        .map(({ id, userId, platform, model, lastSeenAt }) => ({
          id,
          label: `${profiles.get(userId)?.fullName}, ${model ?? platform}, ${lastSeenAt.slice(0, 10)}`,
        })),
    decide: (id, { tables, clock }) =>
      tables.devices.update(id, { revokedAt: clock.now(), mayReturn: false }),
  },
};
