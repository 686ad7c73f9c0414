import { plainText } from '../geo/zones/plain_text';
import type { Tables } from '../tables';
import type { Allergy } from './tables';

export const allergiesOf = ({ allergies }: Tables, patientId: string): Readonly<Allergy>[] =>
  allergies.where((allergy) => allergy.patientId === patientId && allergy.status === 'ACTIVE');

/** The known allergies that a medicine's name resembles: "Benzylpénicilline" that against "pénicilline". */
export function allergiesLike(tables: Tables, patientId: string, medicine: string): Readonly<Allergy>[] {
  const name = plainText(medicine);
  const isLike = (word: string) => word.length > 3 && name.includes(word);
  return allergiesOf(tables, patientId).filter(({ substance }) =>
    plainText(substance)
      .split(' ')
      .some((word) => isLike(word.replace(/s$/, ''))),
  );
}
