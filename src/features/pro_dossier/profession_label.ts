import type { PickLocalized } from '../../core/text/language';

const professions = new Map<unknown, readonly [french: string, english: string]>([
  ['DOCTOR', ['Médecin', 'Doctor']],
  ['NURSE', ['Infirmier / infirmière', 'Nurse']],
  ['MIDWIFE', ['Sage-femme', 'Midwife']],
  ['PARAMEDIC', ['Ambulancier', 'Paramedic']],
  ['PHARMACIST', ['Pharmacien', 'Pharmacist']],
  ['LAB_TECHNICIAN', ['Technicien de laboratoire', 'Lab technician']],
  ['BIOLOGIST', ['Biologiste', 'Biologist']],
]);

export const professionLabel = (pickLocalized: PickLocalized, code: unknown): string =>
  pickLocalized(...(professions.get(code) ?? ['Professionnel de santé', 'Health professional']));
