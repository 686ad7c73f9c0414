import { isCareProfession } from '../../contract/account';
import { mayWork } from '../engine/at_work';
import type { Caller } from '../engine/caller';
import type { Tables } from '../tables';

const prescribing = ['DOCTOR'];

export const mayPrescribe = (caller: Caller, { professionals }: Tables): boolean =>
  caller.isVerifiedProfessional() && prescribing.includes(professionals.get(caller.userId)?.profession ?? '');

/** Verified professionals of those who know how to help at once. */
export const isResponder = (tables: Tables, userId: string | null): boolean =>
  mayWork(tables, userId) && isCareProfession(tables.professionals.get(userId)?.profession ?? '');
