import { expect, test } from 'vitest';
import { observationNote, withoutTrueTime } from './observation_note';

const at = new Date(2027, 0, 10, 14, 5);

test.each<[note: string, now: Date, written: string]>([
  ['Liquide clair', new Date(2027, 0, 10, 16), 'Observé à 14:05. Liquide clair'],
  ['', new Date(2027, 0, 10, 16), 'Observé à 14:05'],
  ['Liquide clair', new Date(2027, 0, 11, 1), 'Observé à 14:05 (10\u00a0janv.\u00a02027). Liquide clair'],
])('the note "%s" tells the true time, and is known again without it', (note, now, written) => {
  const sent = observationNote((french) => french, at, note, now);
  expect(sent).toBe(written);
  expect(withoutTrueTime(sent)).toBe(note);
});

test('it is known again in the other language', () => {
  expect(withoutTrueTime(observationNote((_french, english) => english, at, 'Clear', at))).toBe('Clear');
});
