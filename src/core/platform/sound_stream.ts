import workletAddress from './sound_stream_worklet.ts?worker&url';

/** Of one channel, signed, with 16 bits each. */
const samplesPerSecond = 16_000;

/**
 * Hands out what the microphone hears, piece by piece, until the signal ends it, also while the phone still asks
 * whether the microphone may be used.
 */
export async function streamSound(
  onSound: (samples: Uint8Array<ArrayBuffer>) => void,
  leaving: AbortSignal,
): Promise<void> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } });
  const context = new AudioContext({ sampleRate: samplesPerSecond });
  const release = () => {
    for (const track of stream.getTracks()) track.stop();
    if (context.state !== 'closed') void context.close();
  };
  leaving.addEventListener('abort', release, { once: true });
  try {
    leaving.throwIfAborted();
    await context.audioWorklet.addModule(workletAddress);
    leaving.throwIfAborted();
  } catch (failure) {
    release();
    throw failure;
  }
  const listener = new AudioWorkletNode(context, 'samples', { numberOfOutputs: 0, channelCount: 1 });
  listener.port.onmessage = ({ data }: MessageEvent<ArrayBuffer>) => {
    if (!leaving.aborted) onSound(new Uint8Array(data));
  };
  context.createMediaStreamSource(stream).connect(listener);
}
