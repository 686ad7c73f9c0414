import { expect, test } from 'vitest';
import { absent, listeningOf, type Presence } from './presence';
import { parseTranscriptionState } from './transcription_state';

const agreed = { will_transcribe: true, transcript_id: 'transcript', transcript_status: 'RUNNING' };
const room = { url: 'wss://calls.test', token: 'token', isAudioOnly: false };
const microphone = {} as MediaStreamTrack;
const talking = { room, microphone };

test.each<[string, ReturnType<typeof listeningOf>, object, Partial<Presence>]>([
  ['both have agreed and she talks', 'on', agreed, talking],
  ['there is no call service', 'on', agreed, { isWithoutCallService: true }],
  ['she hasn’t joined, or has hung up', 'off', agreed, { microphone }],
  ['somebody hasn’t agreed', 'off', { ...agreed, will_transcribe: false }, talking],
  ['the transcript hasn’t begun', 'off', { will_transcribe: true }, talking],
  ['it is sealed', 'off', { ...agreed, transcript_status: 'SEALED' }, talking],
  ['the operator listens in the room', 'off', agreed, { ...talking, serverTranscribes: true }],
  ['she has muted herself', 'muted', agreed, { room }],
  ['she has just asked for a pause', 'paused', agreed, { ...talking, isPausing: true }],
  ['the other side has paused it', 'paused', { ...agreed, transcript_status: 'PAUSED' }, talking],
])('when %s, the transcript hears her: %s', (_when, listening, row, presence) => {
  expect(listeningOf(parseTranscriptionState(row), { ...absent, ...presence })).toBe(listening);
});
