import type { Tables } from '../tables';

/** By her own account, or by whoever represents her. */
export function isIdentityVerified(tables: Tables, patientId: string): boolean {
  const { userId } = tables.patients.mustGet(patientId);
  if (userId) return tables.profiles.get(userId)?.identityStatus === 'VERIFIED';
  return (
    tables.guardianships.find((link) => link.patientId === patientId && link.status === 'VERIFIED') !==
    undefined
  );
}
