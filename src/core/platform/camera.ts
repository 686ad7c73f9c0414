export interface Camera {
  stream: MediaStream;
  /** Null where the camera has no light. */
  setTorch: ((isOn: boolean) => Promise<void>) | null;
}

/** Turns on the camera at the back; it goes off with the signal, also while it is still starting. */
export async function openCamera(leaving: AbortSignal): Promise<Camera> {
  const stream = await navigator.mediaDevices.getUserMedia({
    video: { facingMode: 'environment', width: { ideal: 1280 }, height: { ideal: 720 } },
  });
  const stop = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  if (leaving.aborted) stop();
  leaving.throwIfAborted();
  leaving.addEventListener('abort', stop, { once: true });
  return { stream, setTorch: torchOf(stream) };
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
