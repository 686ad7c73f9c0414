import { queryOptions } from '@tanstack/react-query';
import type { MyPatientRow } from '../../../contract/connect/conversations';
import { callAppRpc } from '../backend/backend';
import { fieldsOf, requireJsonMapList } from '../backend/json_map';

/** A patient whose record the professional may open. */
export interface AuthorisedPatient {
  patientId: string;
  label: string;
  birthYear: number | null;
  /** Nobody has proved yet who she is. */
  provisional: boolean;
}

/** Everybody who has let the professional into her record, in the order of the backend. */
export const authorisedPatientsProvider = queryOptions({
  queryKey: ['my_patients'],
  queryFn: async (): Promise<AuthorisedPatient[]> =>
    requireJsonMapList(await callAppRpc('my_patients')).map((row) => {
      const fields = fieldsOf<MyPatientRow>(row);
      const birthYear = fields.number('birth_year');
      return {
        patientId: fields.requiredText('patient_id'),
        label: fields.requiredText('label'),
        birthYear: birthYear == null ? null : Math.trunc(birthYear),
        provisional: fields.flag('provisional'),
      };
    }),
});

/** Whether a patient is a newborn of another one: until a name is entered, a birth report calls the child by the mother's. */
export const isNewbornOf = (child: string | null, mother: string): boolean =>
  child != null && /^Nouveau-né(\s|$)/.test(child) && child.endsWith(` de ${mother}`);
