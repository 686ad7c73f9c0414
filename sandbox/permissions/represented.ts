import type { Tables } from '../tables';

/** What a text is about, where the one it goes to can't tell: a patient for whom somebody else acts. */
export function aboutRepresented({ patients }: Tables, patientId: string | null, text: string): string {
  const patient = patients.get(patientId);
  if (!patient || patient.userId !== null) return text;
  const givenName = patient.fullName.split(' ').at(-1) ?? '';
  return text.includes(givenName) ? text : [text, patient.fullName].filter(Boolean).join(' · ');
}
