export interface Camera {
  stream: MediaStream;
  /** Null where the camera has no light. */
  setTorch: ((isOn: boolean) => Promise<void>) | null;
}

/**
 * Turns on the camera at the back, or the one on the side of the screen; it goes off with the signal, also while it is
 * still starting.
 */
export async function openCamera(
  leaving: AbortSignal,
  { width = 1280, facingMode = 'environment' } = {},
): Promise<Camera> {
  const stream = await navigator.mediaDevices.getUserMedia({
    video: { facingMode, width: { ideal: width }, height: { ideal: (width * 9) / 16 } },
  });
  const stop = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  if (leaving.aborted) stop();
  leaving.throwIfAborted();
  leaving.addEventListener('abort', stop, { once: true });
  return { stream, setTorch: torchOf(stream) };
}

/** What the camera sees at this moment. */
export async function takeFrame(preview: HTMLVideoElement): Promise<File> {
  const canvas = document.createElement('canvas');
  canvas.width = preview.videoWidth;
  canvas.height = preview.videoHeight;
  canvas.getContext('2d')?.drawImage(preview, 0, 0);
  const frame = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.95));
  if (!frame) throw new Error('The camera gave no picture');
  return new File([frame], 'photo.jpg', { type: frame.type });
}

export const isCameraRefused = (failure: unknown): boolean =>
  failure instanceof DOMException && failure.name === 'NotAllowedError';

/** The light is newer than the browser's own descriptions of a camera. */
interface TorchCapabilities extends MediaTrackCapabilities {
  torch?: boolean;
}
interface TorchConstraint extends MediaTrackConstraintSet {
  torch: boolean;
}

function torchOf(stream: MediaStream): Camera['setTorch'] {
  const [track] = stream.getVideoTracks();
  const capabilities: TorchCapabilities | undefined = track?.getCapabilities?.();
  if (!track || !capabilities?.torch) return null;
  return (torch) => {
    const light: TorchConstraint = { torch };
    return track.applyConstraints({ advanced: [light] });
  };
}
