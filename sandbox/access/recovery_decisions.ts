import type { RecoveryRequest } from '../account/tables';
import type { Decision } from '../engine/implementation';

const answer = (title: string, status: RecoveryRequest['status']): Decision => ({
  title,
  subjects: ({ recoveryRequests, profiles }) =>
    recoveryRequests
      .where((request) => request.status === 'OPEN' || request.status === 'INFO_REQUESTED')
      .map(({ id, userId, reason, message }) => ({
        id,
        label: `${profiles.get(userId)?.fullName}: ${reason} ${message}`,
      })),
  fields: { note: 'What the person reads' },
  decide: (id, { tables }, { note }) =>
    tables.recoveryRequests.update(id, { status, userNote: note || null }),
});

export const recoveryDecisions: Record<string, Decision> = {
  approve_recovery: answer('Approve the recovery of an account', 'APPROVED'),
  refuse_recovery: answer('Refuse the recovery of an account', 'REJECTED'),
  ask_recovery_details: answer('Ask for more about the recovery of an account', 'INFO_REQUESTED'),
};
