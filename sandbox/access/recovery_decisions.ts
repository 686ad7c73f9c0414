import type { RecoveryRequest } from '../account/tables';
import { dropFactorsOf } from '../engine/auth/factors';
import type { Decision } from '../engine/implementation';

const answer = (title: string, status: RecoveryRequest['status'], mail: string): Decision => ({
  title,
  subjects: ({ recoveryRequests, profiles }) =>
    recoveryRequests
      .where((request) => request.status === 'OPEN' || request.status === 'INFO_REQUESTED')
      .map(({ id, userId, reason, message }) => ({
        id,
        label: `${profiles.get(userId)?.fullName}: ${reason} ${message}`,
      })),
  fields: { note: 'What the person reads' },
  decide(id, world, { note = '' }) {
    const { recoveryRequests, users } = world.tables;
    const { userId, reason, message } = recoveryRequests.update(id, { status, userNote: note || null });
    const isAboutFactor = reason === 'LOST_PHONE' && /authentifi|authenticator/i.test(message);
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
