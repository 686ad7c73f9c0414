import type { JsonMap } from '../../../core/backend/json_map';
import { type FormMap, mapAt } from '../../../core/form/form_map';

/** What is being written at one bed: vital signs, and the hand-over. */
export type NotesPart = 'vitals' | 'handoff';

/** Under this name the notes of one bed are kept until they are saved. */
export const bedsidePage = (patientId: string): string => `bedside ${patientId}`;

/** The same for one form about her pregnancy. */
export const pregnancyPage = (patientId: string, form: string): string => `pregnancy ${patientId} ${form}`;

/** What is written about patients, by the first word of its name; whom it is about is the second. */
export type NotesKind = 'bedside' | 'pregnancy';

/** The patient about whom a page with that name is, where it holds such notes. */
export function patientOfPage(
  page: string,
  kinds: readonly NotesKind[] = ['bedside', 'pregnancy'],
): string | null {
  const [kind, patientId = null] = page.split(' ');
  return kinds.some((each) => each === kind) ? patientId : null;
}

/** Changes one part of the notes. A part in which no text is left has gone, and nobody is asked about it. */
export function changeNotes(notes: FormMap, part: NotesPart, changes: JsonMap): void {
  notes.change(changes, [part]);
  const isBlank = Object.values(mapAt(notes.values(), [part])).every(
    (value) => typeof value !== 'string' || value === '',
  );
  if (isBlank) notes.change({ [part]: undefined });
}
