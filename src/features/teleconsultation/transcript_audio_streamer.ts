import { streamSound } from '../../core/platform/sound_stream';

const blockLength = 5_000;

type Bytes = Uint8Array<ArrayBuffer>;

/**
 * Sends what this phone's microphone hears to where it is written down, block by block. Nothing of it stays on the
 * phone: each block is wiped once it was sent or dropped, and none is sent twice.
 */
export class TranscriptAudioStreamer {
  private buffer: Bytes[] = [];
  private isPaused = false;
  private begun: number | null = null;
  /** When the block that is being filled began, on this phone's own clock. */
  private offset = 0;
  private flushing?: ReturnType<typeof setInterval>;
  private readonly leaving = new AbortController();

  constructor(private readonly send: (block: Bytes, offset: number) => Promise<unknown>) {}

  /** Fails where the microphone can't be had. */
  async start(): Promise<void> {
    await streamSound((sound) => this.hear(sound), this.leaving.signal);
    this.begun = performance.now();
    this.flushing = setInterval(() => void this.flush(), blockLength);
  }

  /** Sends what was heard since the last block. */
  async flush(): Promise<void> {
    if (this.buffer.length === 0) return;
    const { offset } = this;
    const block = this.takeBuffered();
    await this.send(block, offset).catch(() => {});
    block.fill(0);
  }

  /** What is heard during a pause is dropped, and so is what waits to be sent when it begins. */
  setPaused(isPaused: boolean): void {
    if (this.isPaused || isPaused) this.discardBuffered();
    this.isPaused = isPaused;
  }

  /** Sends the last words, and lets the microphone go. */
  async finish(): Promise<void> {
    const sending = this.flush();
    this.stop();
    await sending;
  }

  /** Lets the microphone go; what wasn't sent is wiped. */
  stop(): void {
    clearInterval(this.flushing);
    this.leaving.abort();
    this.discardBuffered();
  }

  private hear(sound: Bytes): void {
    if (this.isPaused) sound.fill(0);
    else this.buffer.push(sound);
  }

  private discardBuffered(): void {
    this.takeBuffered().fill(0);
  }

  private takeBuffered(): Bytes {
    const pieces = this.buffer;
    const block = new Uint8Array(pieces.reduce((length, piece) => length + piece.length, 0));
    let filled = 0;
    for (const piece of pieces) {
      block.set(piece, filled);
      filled += piece.length;
      piece.fill(0);
    }
    this.buffer = [];
    this.offset = this.begun === null ? 0 : Math.round(performance.now() - this.begun);
    return block;
  }
}
