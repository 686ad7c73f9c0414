import type { RecoveryRequest } from '../account/tables';
import { dropFactorsOf } from '../engine/auth/factors';
import type { Decision } from '../engine/implementation';
import type { Tables } from '../tables';

/** A request, after those that its author took back to answer what an agent had asked. */
function threadOf({ recoveryRequests }: Tables, { id, userId }: RecoveryRequest): RecoveryRequest[] {
  const all = recoveryRequests.where((request) => request.userId === userId);
  const last = all.findIndex((request) => request.id === id);
  const wasAnswered = ({ status, userNote }: RecoveryRequest) => status === 'CANCELLED' && userNote !== null;
  const first = all.findLastIndex((request, index) => index < last && !wasAnswered(request)) + 1;
  return all.slice(first, last + 1);
}

const answer = (title: string, status: RecoveryRequest['status'], mail: string): Decision => ({
  title,
  subjects: (tables) =>
    tables.recoveryRequests
      .where((request) => request.status === 'OPEN' || request.status === 'INFO_REQUESTED')
      .map((request) => {
        const said = threadOf(tables, request).map(({ reason, message }) => `${reason} ${message}`);
        const name = tables.profiles.get(request.userId)?.fullName;
        return { id: request.id, label: `${name}: ${said.join(' / ')}` };
      }),
  fields: { note: 'What the person reads' },
  decide(id, world, { note = '' }) {
    const { recoveryRequests, users } = world.tables;
    const request = recoveryRequests.update(id, { status, userNote: note || null });
    const { userId } = request;
    const isAboutFactor = threadOf(world.tables, request).some(
      ({ reason, message }) => reason === 'LOST_PHONE' && /authentifi|authenticator/i.test(message),
    );
    if (status === 'APPROVED' && isAboutFactor) dropFactorsOf(world, userId);
    const user = users.get(userId);
    if (user) world.sendMail({ to: user.email, text: `${mail} ${note}`.trim() });
  },
});

export const recoveryDecisions: Record<string, Decision> = {
  approve_recovery: answer(
    'Approve the recovery of an account',
    'APPROVED',
    'Votre demande est acceptée : ouvrez Tuvela pour continuer.',
  ),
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
