import { create } from 'zustand';

/** One sound of a melody, in hertz and seconds; without a pitch it is silence. */
export type Note = readonly [pitch: number | null, seconds: number];

interface Melody {
  notes: readonly Note[];
  /** From 0 to 1. */
  volume: number;
  isRepeated?: boolean;
}

/** Browsers play nothing before the first touch of a page: as long as a melody waits for one, a page should say so. */
export const silentToneProvider = create<{ waits: boolean }>(() => ({ waits: false }));

const rate = 16_000;
const edge = 0.01;

/** The sound is computed on the phone: no file has to come before it can be heard. */
function renderNotes(notes: readonly Note[]): AudioBuffer {
  const length = notes.reduce((sum, [, seconds]) => sum + Math.round(seconds * rate), 0);
  const buffer = new AudioBuffer({ length, sampleRate: rate });
  const samples = buffer.getChannelData(0);
  let start = 0;
  for (const [pitch, seconds] of notes) {
    const count = Math.round(seconds * rate);
    for (let index = 0; pitch && index < count; index += 1) {
      const time = index / rate;
      // Without soft edges each note would begin and end with a crack.
      const loudness = Math.min(1, time / edge, (seconds - time) / edge);
      samples[start + index] = loudness * Math.sin(2 * Math.PI * pitch * time);
    }
    start += count;
  }
  return buffer;
}

/** Plays until the answer is called. */
export function playMelody({ notes, volume, isRepeated = false }: Melody): () => void {
  const context = new AudioContext();
  const source = new AudioBufferSourceNode(context, { buffer: renderNotes(notes), loop: isRepeated });
  source.connect(new GainNode(context, { gain: volume })).connect(context.destination);
  source.start();

  const tell = () => silentToneProvider.setState({ waits: context.state === 'suspended' });
  const wake = () => void context.resume().then(tell, () => {});
  const touches = new AbortController();
  for (const touch of ['pointerup', 'keydown']) {
    document.addEventListener(touch, wake, { capture: true, signal: touches.signal });
  }
  context.addEventListener('statechange', tell, { signal: touches.signal });
  // The browser decides a moment after the context was made.
  const check = setTimeout(tell, 300);
  return () => {
    clearTimeout(check);
    touches.abort();
    silentToneProvider.setState({ waits: false });
    void context.close().catch(() => {});
  };
}
