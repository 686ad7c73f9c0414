import type { Wording } from '../../../../core/text/wording';

/**
 * What tells of a patient is written in two parts, between which stands for whom it is: "C'est l'heure d'un traitement
 * pour Nathan : donnez-le". Neither says "vous" or "votre".
 */
export interface TextAboutPatient {
  what: Exclude<Wording, string>;
  toDo: Exclude<Wording, string>;
  /** What she reads herself, or a professional about a patient who isn't named; without it the two parts. */
  plain?: Wording;
}
