import { allergiesLike as likeMedicine } from '../../src/core/patient/allergies_like';
import type { Tables } from '../tables';
import type { Allergy } from './tables';

export const allergiesOf = ({ allergies }: Tables, patientId: string): Readonly<Allergy>[] =>
  allergies.where((allergy) => allergy.patientId === patientId && allergy.status === 'ACTIVE');

/** The known allergies of a patient that speak against a medicine. */
export const allergiesLike = (tables: Tables, patientId: string, medicine: string): Readonly<Allergy>[] =>
  likeMedicine(medicine, allergiesOf(tables, patientId));
