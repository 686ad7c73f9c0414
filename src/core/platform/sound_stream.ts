import workletAddress from './sound_stream_worklet.ts?worker&url';

/** Of one channel, signed, with 16 bits each. */
const samplesPerSecond = 16_000;

/**
 * Hands out what a microphone hears, piece by piece, until the signal ends it. A call lends its own: opened a second
 * time, the microphone could change where phones let the other one's voice come out. Without a call it is opened here.
 */
export async function streamSound(
  onSound: (samples: Uint8Array<ArrayBuffer>) => void,
  leaving: AbortSignal,
  lent: MediaStreamTrack | null,
): Promise<void> {
  const microphone = lent
    ? new MediaStream([lent])
    : await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } });
  const context = new AudioContext({ sampleRate: samplesPerSecond });
  const release = () => {
    if (!lent) for (const track of microphone.getTracks()) track.stop();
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
  context.createMediaStreamSource(microphone).connect(listener);
}
