import { expect, test, vi } from 'vitest';
import { StepsDone } from '../backend/steps_done';
import type { DatedMoment } from '../offline/written_moment';
import { phoneClock } from '../state/server_clock';
import type { PickLocalized } from '../text/language';
import { noteOfObservation, observationNote, withoutTrueTime } from './observation_note';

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

const steps = (done?: object) => new StepsDone(done);
const french: PickLocalized = (words) => words;

test('what was begun long before it is sent says when, and another observation has its own time', async () => {
  phoneClock.setState({ behind: 0 });
  vi.useFakeTimers({ now: new Date(2027, 0, 10, 16) });
  const ago = (minutes: number) => ({ at: new Date(Date.now() - minutes * 60_000).toISOString() });
  const note = async (form: { steps: StepsDone; begun: DatedMoment | null }, seen?: object) =>
    (await noteOfObservation(form, french, seen))('Pâle');
  expect(await note({ steps: steps(), begun: ago(5) })).toBe('Pâle');
  expect(await note({ steps: steps(), begun: ago(115) })).toBe('Observé à 14:05. Pâle');
  // The first try had no network; since then she has measured again.
  const form = { steps: steps(), begun: ago(115) };
  await note(form, { spo2: 90 });
  expect(await note(form, { spo2: 90 })).toBe('Observé à 14:05. Pâle');
  expect(await note(form, { spo2: 94 })).toBe('Pâle');
  vi.useRealTimers();
});
