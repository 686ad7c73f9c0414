import { expect, test } from 'vitest';
import type { EmergencyCategory, EmergencyStatus } from '../../../contract/emergency';
import { pickIn } from '../../core/text/language';
import { wordingIn } from '../../core/text/wording';
import { firstChoices, isForSelf } from './emergency_alert';
import { parseTriggerResult } from './emergency_service';
import { emergencyStatusText } from './emergency_words';
import { describeSearch, parseBoardRow } from './regulation_board';

const event = (status: EmergencyStatus, wave = 1, zonesExhausted = false) => ({
  status,
  wave,
  zonesExhausted,
});

test.each([
  ['nothing read yet, nobody near', 0, undefined, /^No registered responder is available nearby/],
  ['nothing read yet, somebody near', 2, undefined, /^Nearby professionals/],
  [
    'a wider wave, of which nobody knows whom it reached',
    0,
    event('OPEN', 2),
    /^No registered responder is available nearby/,
  ],
  ['nowhere left to look', 2, event('OPEN', 3, true), /^No registered responder is available\. Call/],
  ['taken, whatever the search said', 0, event('ACCEPTED', 3, true), /^A professional has taken charge/],
  ['a status that this build doesn’t know', 1, event('ARCHIVED' as EmergencyStatus), /^Emergency closed/],
])('%s', (_case, notified, read, sentence) => {
  expect(wordingIn('en', emergencyStatusText(notified, read))).toMatch(sentence);
});

test('an answer without an identifier is none, and whatever else is missing is nothing', () => {
  expect(() => parseTriggerResult({ responders_notified: 2 })).toThrow();
  expect(parseTriggerResult({ event_id: 'a', public_numbers: [112] })).toEqual({
    eventId: 'a',
    respondersNotified: 0,
    publicNumbers: ['112'],
  });
});

test('the board tells how far each search has got', () => {
  const row = { event_id: 'a', status: 'OPEN', category: 'TRAUMA', waiting_minutes: 4, alerted: 2 };
  const describe = (more: object) =>
    describeSearch(pickIn('en'), parseBoardRow({ ...row, ...more })).replaceAll('\u00a0', ' ');
  expect(describe({})).toBe('waiting 4 min · location not shared · 2 alerted, 0 declined');
  expect(describe({ location_shared: true, wave: 2, radius_km: 2.6, zone_code: 'CD-KN-GOM' })).toBe(
    'waiting 4 min · CD-KN-GOM · wave 2 · 3 km · 2 alerted, 0 declined',
  );
  expect(describe({ location_shared: true, wave: 1, zones_exhausted: true })).toBe(
    'waiting 4 min · wave 1 · — km · 2 alerted, 0 declined · zones exhausted',
  );
  expect(() => describe({ category: null })).toThrow();
});

test('an emergency of a child isn’t for whoever calls, unless she has said so herself', () => {
  const says = (category: EmergencyCategory, forSelf: boolean | null) =>
    isForSelf({ ...firstChoices, category, forSelf });
  expect([says('PEDIATRIC', null), says('MEDICAL', null)]).toEqual([false, true]);
  expect([says('PEDIATRIC', true), says('MEDICAL', false)]).toEqual([true, false]);
});
