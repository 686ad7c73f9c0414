/*
 * Turns a profession's code into its French or English name; a code outside the table, such as
 * DENTIST, gets the general wording given last.
 */
import { vocabulary } from '../../../core/text/vocabulary';

export const professionLabel = vocabulary(
  {
    DOCTOR: ['Médecin', 'Doctor'],
    NURSE: ['Infirmier / infirmière', 'Nurse'],
    MIDWIFE: ['Sage-femme', 'Midwife'],
    PARAMEDIC: ['Ambulancier', 'Paramedic'],
    PHARMACIST: ['Pharmacien', 'Pharmacist'],
    LAB_TECHNICIAN: ['Technicien de laboratoire', 'Lab technician'],
    BIOLOGIST: ['Biologiste', 'Biologist'],
  },
  ['Professionnel de santé', 'Health professional'],
).label;
