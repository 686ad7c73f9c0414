import type { Tables } from '../tables';

/** What a text is about, where the one it goes to can't tell: a patient for whom somebody else acts. */
export const aboutRepresented = (tables: Tables, patientId: string | null, text: string): string =>
  tables.patients.get(patientId)?.userId === null ? withName(tables, patientId, text) : text;

/** The same where the reader may not know any patient's name. */
export function withName({ patients }: Tables, patientId: string | null, text: string): string {
  const patient = patients.get(patientId);
  if (!patient) return text;
  const givenName = patient.fullName.split(' ').at(-1) ?? '';
  return text.includes(givenName) ? text : [text, patient.fullName].filter(Boolean).join(' · ');
}
