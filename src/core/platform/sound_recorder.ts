import { loadOnce } from './late_files';
import { isOffline } from './network';
import { keepScreenAwake } from './screen_awake';
import { withTimeLimit } from './time_limit';

export interface RecordedSound {
  /** Always an MP4 file. */
  file: Blob;
  /** In milliseconds. */
  duration: number;
}

/** Why a recording has ended; "interrupted" when the phone or another page has taken the microphone away. */
export type RecordingEnd = 'stopped' | 'full' | 'interrupted' | 'discarded';

export interface SoundRecording {
  /** In milliseconds. */
  elapsed(): number;
  /** Whether nothing has been heard for a while: another application may hold the microphone. */
  isSilent(): boolean;
  end(why: RecordingEnd): void;
  ended: Promise<RecordedSound & { why: RecordingEnd }>;
}

/** From the one that the most phones play to the one that still has to be repacked. */
const types = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4;codecs=opus', 'audio/webm;codecs=opus'];

const loadRepacking = loadOnce(() => import('./repack_sound'));
const longestLoading = 20_000;

/**
 * Records speech in a small file. The signal ends it without a result, also while the phone still asks whether the
 * microphone may be used.
 */
export async function recordSound(longest: number, leaving: AbortSignal): Promise<SoundRecording> {
  const mimeType = types.find((type) => globalThis.MediaRecorder?.isTypeSupported(type));
  if (!mimeType) throw new DOMException('No format to record in', 'NotSupportedError');
  // Before she speaks: without a network the file may not come.
  const repacking = mimeType.startsWith('audio/mp4')
    ? null
    : await withTimeLimit(loadRepacking(), isOffline() ? 3_000 : longestLoading);
  leaving.throwIfAborted();
  const stream = await navigator.mediaDevices.getUserMedia({
    // Echo cancellation would put the phone into its call mode.
    audio: {
      channelCount: 1,
      sampleRate: 22_050,
      autoGainControl: false,
      echoCancellation: false,
      noiseSuppression: false,
    },
  });
  const release = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  if (leaving.aborted) release();
  leaving.throwIfAborted();

  const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: 32_000 });
  const pieces: Blob[] = [];
  recorder.ondataavailable = ({ data }) => pieces.push(data);
  const begun = performance.now();
  let duration: number | null = null;
  let why: RecordingEnd = 'interrupted';
  const elapsed = () => duration ?? Math.min(performance.now() - begun, longest);
  const end = (reason: RecordingEnd) => {
    if (duration != null) return;
    duration = elapsed();
    why = reason;
    if (recorder.state !== 'inactive') recorder.stop();
  };

  const level = measureLevel(stream);
  const letScreenSleep = keepScreenAwake();
  const limit = setTimeout(() => end('full'), longest);
  leaving.addEventListener('abort', () => end('discarded'), { once: true });
  for (const track of stream.getTracks()) {
    track.onmute = () => end('interrupted');
    track.onended = () => end('interrupted');
  }
  const ended = new Promise<void>((resolve) => {
    recorder.onstop = () => resolve();
  }).then(async () => {
    end('interrupted');
    clearTimeout(limit);
    release();
    level.stop();
    letScreenSleep();
    const recorded = new Blob(pieces, { type: mimeType });
    const file = repacking && why !== 'discarded' ? await repacking.repackAsMp4(recorded) : recorded;
    return { file, duration: elapsed(), why };
  });
  recorder.start();
  return { elapsed, isSilent: level.isSilent, end, ended };
}

/** A microphone always hears something; a phone that lends it to another application hands out nothing but zeros. */
function measureLevel(stream: MediaStream) {
  const longestSilence = 3_000;
  const context = new AudioContext();
  const analyser = context.createAnalyser();
  analyser.fftSize = 32_768;
  context.createMediaStreamSource(stream).connect(analyser);
  const samples = new Float32Array(analyser.fftSize);
  let heardAt = performance.now();
  const listening = setInterval(() => {
    analyser.getFloatTimeDomainData(samples);
    if (context.state !== 'running' || samples.some((sample) => sample !== 0)) heardAt = performance.now();
  }, 500);
  return {
    isSilent: () => performance.now() - heardAt > longestSilence,
    stop() {
      clearInterval(listening);
      void context.close();
    },
  };
}

/** Whether the person has said no, or has only closed the question, which can be asked again. */
export async function microphoneRefusal(failure: unknown): Promise<'denied' | 'dismissed' | null> {
  if (!(failure instanceof DOMException) || failure.name !== 'NotAllowedError') return null;
  const permission = await navigator.permissions.query({ name: 'microphone' }).catch(() => null);
  return permission?.state === 'prompt' ? 'dismissed' : 'denied';
}
