import { hasOrganisationType } from '../../contract/account';
import type { RecoveryRequest } from '../account/tables';
import { dropFactorsOf } from '../engine/auth/factors';
import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { returnAccount, tellFormerMailbox } from './former_account';

/** A request, after those that its author took back to answer what an agent had asked. */
function threadOf({ recoveryRequests }: Tables, { id, userId }: RecoveryRequest): RecoveryRequest[] {
  const all = recoveryRequests.where((request) => request.userId === userId);
  const last = all.findIndex((request) => request.id === id);
  const wasAnswered = ({ status, userNote }: RecoveryRequest) => status === 'CANCELLED' && userNote !== null;
  const first = all.findLastIndex((request, index) => index < last && !wasAnswered(request)) + 1;
  return all.slice(first, last + 1);
}

const noteField = { note: 'What the person reads' };

/** What is open, with all that its author has said. */
const openRequests = (tables: Tables) =>
  tables.recoveryRequests
    .where(({ status }) => status === 'OPEN' || status === 'INFO_REQUESTED')
    .map((request) => {
      const thread = threadOf(tables, request);
      const said = thread.map(({ reason, message }) => `${reason} ${message}`).join(' / ');
      const label = `${tables.profiles.get(request.userId)?.fullName}: ${said}`;
      return { id: request.id, userId: request.userId, thread, label };
    });

const accountOf = ({ profiles, users }: Tables, id: string) => ({
  id,
  label: `${profiles.get(id)?.fullName} (${users.get(id)?.email})`,
});

/** A professional may have come back as a patient; a patient's record has no place in a hospital's account. */
const mayHaveBeen = (former: string, kind: string): boolean =>
  former === kind || (kind === 'PATIENT' && !hasOrganisationType(former));

/** Whoever has only lost a phone or a number has the right account already. */
const isAboutPhone = ([first]: RecoveryRequest[]): boolean => first?.reason === 'LOST_PHONE';

function settle(
  world: World,
  id: string,
  status: RecoveryRequest['status'],
  mail: string,
  note = '',
): Readonly<RecoveryRequest> {
  const request = world.tables.recoveryRequests.update(id, { status, userNote: note || null });
  const user = world.tables.users.get(request.userId);
  if (user) world.sendMail({ to: user.email, text: `${mail} ${note}`.trim() });
  return request;
}

const answer = (title: string, status: RecoveryRequest['status'], mail: string): Decision => ({
  title,
  subjects: openRequests,
  fields: noteField,
  decide: (id, world, { note }) => void settle(world, id, status, mail, note),
});

export const recoveryDecisions: Record<string, Decision> = {
  approve_recovery: {
    title: 'Approve the request of somebody who has lost her phone or number',
    subjects: (tables) => openRequests(tables).filter(({ thread }) => isAboutPhone(thread)),
    fields: noteField,
    decide(id, world, { note }) {
      const mail = 'Votre demande est acceptée : ouvrez Tuvela pour continuer.';
      const request = settle(world, id, 'APPROVED', mail, note);
      const isAboutFactor = threadOf(world.tables, request).some(({ message }) =>
        /authentifi|authenticator/i.test(message),
      );
      if (isAboutFactor) dropFactorsOf(world, request.userId);
    },
  },
  return_account: {
    title: 'Give somebody her former account back',
    subjects: (tables) =>
      openRequests(tables)
        .filter(({ thread }) => !isAboutPhone(thread))
        .flatMap(({ id, userId, label }) => {
          const { profiles } = tables;
          const { kind } = profiles.mustGet(userId);
          return profiles
            .where((former) => former.id !== userId && mayHaveBeen(former.kind, kind))
            .map((former) => ({
              id: `${id} ${former.id}`,
              label: `${label} is ${accountOf(tables, former.id).label}`,
            }));
        }),
    fields: noteField,
    decide(ids, world, { note }) {
      const [id = '', formerId = ''] = ids.split(' ');
      const { userId } = world.tables.recoveryRequests.mustGet(id);
      returnAccount(world, userId, formerId);
      const mail =
        'Votre ancien compte est retrouvé : connectez-vous avec cette adresse et votre mot de passe actuel.';
      settle(world, id, 'APPROVED', mail, note);
    },
  },
  remove_authenticator: {
    title:
      'Take the authenticator app off the account of somebody who has called, once it is plain that it is her',
    subjects: (tables) =>
      tables.factors.where(({ verified }) => verified).map(({ userId }) => accountOf(tables, userId)),
    decide: (userId, world) => dropFactorsOf(world, userId),
  },
  change_address: {
    title:
      'Give an account another address, for somebody who has called because she has lost her mailbox, once it is plain that it is her',
    subjects: (tables) => tables.profiles.all().map(({ id }) => accountOf(tables, id)),
    fields: { email: 'The new address' },
    decide(userId, world, { email = '' }) {
      const { users } = world.tables;
      const address = email.trim().toLowerCase();
      if (!address.includes('@')) throw new Refusal('FIELDS_MISSING');
      if (users.find((user) => user.email === address)) throw new Refusal('FORBIDDEN');
      tellFormerMailbox(world, users.mustGet(userId).email);
      // The agent may have misheard it: the first link that is opened there proves it.
      users.update(userId, { email: address, emailConfirmedAt: null, newEmail: null });
      world.sendMail({
        to: address,
        text: "Votre compte Tuvela s'ouvre désormais avec cette adresse. Dans Tuvela, touchez « Mot de passe oublié ? » pour choisir un mot de passe.",
      });
    },
  },
  refuse_recovery: answer(
    'Refuse the recovery of an account',
    'REJECTED',
    "Votre demande de récupération n'a pas été acceptée.",
  ),
  ask_recovery_details: answer(
    'Ask for more about the recovery of an account',
    'INFO_REQUESTED',
    'Il nous manque une information pour votre demande : voyez « Identité et sécurité du compte » dans Tuvela.',
  ),
};
