/** What the place where a sound worklet runs knows; the types of a page don't hold it. */
declare class AudioWorkletProcessor {
  readonly port: MessagePort;
}
declare function registerProcessor(name: string, processor: typeof AudioWorkletProcessor): void;

/** Short enough that nothing older comes after a pause, long enough that a cheap phone isn't kept busy. */
const samplesInPiece = 512;

class Samples extends AudioWorkletProcessor {
  private piece = new Int16Array(samplesInPiece);
  private filled = 0;

  process(inputs: Float32Array[][]): boolean {
    for (const sample of inputs[0]?.[0] ?? []) {
      this.piece[this.filled] = Math.max(-1, Math.min(1, sample)) * 32_767;
      this.filled += 1;
      if (this.filled === samplesInPiece) this.handOut();
    }
    return true;
  }

  private handOut() {
    this.port.postMessage(this.piece.buffer, [this.piece.buffer]);
    this.piece = new Int16Array(samplesInPiece);
    this.filled = 0;
  }
}

registerProcessor('samples', Samples);
