import { isCareProfession } from '../../contract/account';
import type { Caller } from '../engine/caller';
import type { Tables } from '../tables';

const prescribing = ['DOCTOR'];

export const mayPrescribe = (caller: Caller, { professionals }: Tables): boolean =>
  caller.isVerifiedProfessional() && prescribing.includes(professionals.get(caller.userId)?.profession ?? '');

/** Verified professionals of those who know how to help at once. */
export function isResponder({ professionals }: Tables, userId: string | null): boolean {
  const professional = professionals.get(userId);
  return professional?.status === 'VERIFIED' && isCareProfession(professional.profession);
}
