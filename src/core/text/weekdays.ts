import type { Wording } from './wording';

/** From Monday on. */
export const weekdays: readonly Wording[] = [
  ['Lundi', 'Monday'],
  ['Mardi', 'Tuesday'],
  ['Mercredi', 'Wednesday'],
  ['Jeudi', 'Thursday'],
  ['Vendredi', 'Friday'],
  ['Samedi', 'Saturday'],
  ['Dimanche', 'Sunday'],
];
