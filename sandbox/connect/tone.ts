const rate = 8_000;

/** A quiet tone of that many seconds, as a WAV file. */
export function toneOf(seconds: number): Uint8Array {
  const length = rate * seconds;
  const file = Buffer.alloc(44 + length, 128);
  file.write('RIFF', 0);
  file.writeUInt32LE(36 + length, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  // Uncompressed, one channel, one byte for each sample.
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(rate, 24);
  file.writeUInt32LE(rate, 28);
  file.writeUInt16LE(1, 32);
  file.writeUInt16LE(8, 34);
  file.write('data', 36);
  file.writeUInt32LE(length, 40);
  for (let index = 0; index < length; index++) {
    file[44 + index] = 128 + Math.round(40 * Math.sin((index * 440 * 2 * Math.PI) / rate));
  }
  return file;
}
