import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TranscriptAudioStreamer } from './transcript_audio_streamer';

type Bytes = Uint8Array<ArrayBuffer>;
const microphone = vi.hoisted(() => ({ hear: (_sound: Uint8Array<ArrayBuffer>) => {} }));
vi.mock('../../core/platform/sound_stream', () => ({
  streamSound: async (onSound: (sound: Bytes) => void) => {
    microphone.hear = onSound;
  },
}));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A streamer, what has been sent of it, and every piece of sound that was ever heard. */
async function start() {
  const sent: [offset: number, ...bytes: number[]][] = [];
  const pieces: Bytes[] = [];
  const blocks: Bytes[] = [];
  const streamer = new TranscriptAudioStreamer(async (block, offset) => {
    sent.push([offset, ...block]);
    blocks.push(block);
    if (block.includes(13)) throw new TypeError('Failed to fetch');
  });
  await streamer.listenTo(null);
  const hear = (...bytes: number[]) => {
    const piece = new Uint8Array(bytes);
    pieces.push(piece);
    microphone.hear(piece);
  };
  const whatIsLeft = () => [...pieces, ...blocks].flatMap((bytes) => [...bytes]).filter(Boolean);
  return { streamer, sent, hear, whatIsLeft, wait: (ms: number) => vi.advanceTimersByTimeAsync(ms) };
}

test('each block names the moment at which it began, and a lost one is not sent again', async () => {
  const { sent, hear, wait, whatIsLeft } = await start();
  hear(1, 2);
  hear(13);
  await wait(5_000);
  await wait(5_000);
  hear(4);
  await wait(5_000);
  expect(sent).toEqual([
    [0, 1, 2, 13],
    [5_000, 4],
  ]);
  expect(whatIsLeft()).toEqual([]);
});

test('nothing of a pause is sent, nor what was said right before it', async () => {
  const { streamer, sent, hear, wait, whatIsLeft } = await start();
  hear(1);
  streamer.setPaused(true);
  hear(2);
  await wait(7_000);
  expect(whatIsLeft()).toEqual([]);
  streamer.setPaused(false);
  hear(3);
  await wait(5_000);
  expect(sent).toEqual([[7_000, 3]]);
});

test.each(['finish', 'stop'] as const)('after "%s" nothing more is heard', async (end) => {
  const { streamer, sent, hear, wait, whatIsLeft } = await start();
  hear(1);
  await streamer[end]();
  await wait(20_000);
  expect(sent).toEqual(end === 'finish' ? [[0, 1]] : []);
  expect(whatIsLeft()).toEqual([]);
});
