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
  private listening = new AbortController();
  private microphone?: MediaStreamTrack | null;

  constructor(private readonly send: (block: Bytes, offset: number) => Promise<unknown>) {}

  /**
   * Hears the microphone of the call, which changes with the place where its sound comes out, or opens one itself where
   * there is no call. Fails when it can't be had.
   */
  async listenTo(microphone: MediaStreamTrack | null): Promise<void> {
    if (this.microphone === microphone) return;
    this.microphone = microphone;
    this.listening.abort();
    this.listening = new AbortController();
    const { signal } = this.listening;
    try {
      await streamSound((sound) => this.hear(sound), signal, microphone);
    } catch (failure) {
      if (!signal.aborted) throw failure;
    }
    if (signal.aborted) return;
    this.begun ??= performance.now();
    this.flushing ??= setInterval(() => void this.flush(), blockLength);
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
    this.listening.abort();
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
    this.offset = this.begun == null ? 0 : Math.round(performance.now() - this.begun);
    return block;
  }
}
