import type { JsonMap } from '../../../core/backend/json_map';
import { createFormMap, type FormMap, mapAt } from '../../../core/form/form_map';

/** What is being written at one bed: vital signs, and the hand-over. */
export type NotesPart = 'vitals' | 'handoff';

/** Vital signs that were typed longer ago than this, in milliseconds, would be saved as taken now. */
const longestKept = 3_600_000;

/** Brings back what was lost with the page. */
export function createBedsideNotes(kept: JsonMap): FormMap {
  const typedAt = mapAt(kept, ['vitals']).typedAt;
  const isFresh = typeof typedAt === 'number' && Date.now() - typedAt < longestKept;
  return createFormMap({}, isFresh ? kept : { ...kept, vitals: undefined });
}

/** Changes one part of the notes. A part in which no text is left has gone, and nobody is asked about it. */
export function changeNotes(notes: FormMap, part: NotesPart, changes: JsonMap): void {
  notes.change(changes, [part]);
  const isBlank = Object.values(mapAt(notes.values(), [part])).every(
    (value) => typeof value !== 'string' || value === '',
  );
  if (isBlank) notes.change({ [part]: undefined });
}
