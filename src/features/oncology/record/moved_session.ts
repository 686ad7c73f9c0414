import type { PickLocalized } from '../../../core/text/language';

/** Before the rest of a session's notes, where both sides read it: nothing else tells the patient of a new date. */
const newDate = /^(?:Nouvelle date, à la place du|New date, in place of) ([^\n]*)\n?/;

/** When she was expected before, as it stands there. */
export const earlierDate = (notes: string | null): string | undefined => newDate.exec(notes ?? '')?.[1];

export const notesOfMoved = (pickLocalized: PickLocalized, notes: string, before: string): string =>
  [
    `${pickLocalized('Nouvelle date, à la place du', 'New date, in place of')} ${before}`,
    notes.replace(newDate, ''),
  ]
    .filter(Boolean)
    .join('\n');
