import type { Tables } from '../tables';

/** Lets a mother act for a child who was born to her, as nobody has to prove. */
export function linkToMother({ guardianships }: Tables, userId: string, childId: string, createdAt: string) {
  if (guardianships.find((link) => link.guardianUserId === userId && link.patientId === childId)) return;
  guardianships.insert({
    guardianUserId: userId,
    patientId: childId,
    relationship: 'PARENT',
    status: 'VERIFIED',
    rejectionReason: null,
    proofPath: null,
    createdAt,
  });
}
