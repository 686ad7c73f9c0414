import type { Tables } from '../tables';

/** Whether the operator has approved the account; until then it has nothing to pay. */
export function isApproved(userId: string, tables: Tables): boolean {
  const { kind = 'PATIENT', identityStatus } = tables.profiles.get(userId) ?? {};
  const organisation = tables.organisations.find(({ ownerUserId }) => ownerUserId === userId);
  const { status } = organisation ?? tables.professionals.get(userId) ?? {};
  return (kind === 'PATIENT' ? identityStatus : status) === 'VERIFIED';
}
