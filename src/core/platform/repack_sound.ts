import {
  BlobSource,
  BufferTarget,
  EncodedAudioPacketSource,
  EncodedPacketSink,
  Input,
  Mp4OutputFormat,
  Output,
  WEBM,
} from 'mediabunny';

/** Puts the sound of a WebM recording into an MP4 file, as it is. */
export async function repackAsMp4(recorded: Blob): Promise<Blob> {
  const input = new Input({ formats: [WEBM], source: new BlobSource(recorded) });
  const track = await input.getPrimaryAudioTrack();
  const codec = await track?.getCodec();
  const decoderConfig = await track?.getDecoderConfig();
  if (!track || !codec || !decoderConfig) throw new Error('The recording holds no sound');
  const target = new BufferTarget();
  const output = new Output({ format: new Mp4OutputFormat(), target });
  const sound = new EncodedAudioPacketSource(codec);
  output.addAudioTrack(sound);
  await output.start();
  for await (const packet of new EncodedPacketSink(track).packets())
    await sound.add(packet, { decoderConfig });
  await output.finalize();
  if (!target.buffer) throw new Error('The recording could not be repacked');
  return new Blob([target.buffer], { type: 'audio/mp4' });
}
