export interface Camera {
  stream: MediaStream;
  /** Null where the camera has no light. */
  setTorch: ((isOn: boolean) => Promise<void>) | null;
}

interface CameraChoice {
  width?: number;
  facingMode?: 'environment' | 'user';
  /** One of several at the same side. */
  deviceId?: string;
}

/**
 * Turns on the camera at the back, or the one on the side of the screen; it goes off with the signal, also while it is
 * still starting.
 */
export async function openCamera(
  leaving: AbortSignal,
  { width = 1280, facingMode = 'environment', deviceId }: CameraChoice = {},
): Promise<Camera> {
  const which = deviceId === undefined ? { facingMode } : { deviceId: { exact: deviceId } };
  const stream = await navigator.mediaDevices.getUserMedia({
    video: { ...which, width: { ideal: width }, height: { ideal: (width * 9) / 16 } },
  });
  const stop = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  if (leaving.aborted) stop();
  leaving.throwIfAborted();
  leaving.addEventListener('abort', stop, { once: true });
  return { stream, setTorch: torchOf(stream) };
}

/** No camera of this phone has a light beside it. */
export class NoLightError extends Error {
  override readonly name = 'NoLightError';
}

export interface LitCamera extends Camera {
  setTorch: NonNullable<Camera['setTorch']>;
}

/** Turns on the one of the cameras at the back that has a light; the light itself is still off. */
export async function openLitCamera(leaving: AbortSignal, width: number): Promise<LitCamera> {
  const tried: (string | undefined)[] = [];
  for (let next: string | undefined; ; ) {
    const passed = new AbortController();
    const camera = await openCamera(AbortSignal.any([leaving, passed.signal]), { width, deviceId: next });
    const setTorch = camera.setTorch ?? (await lateTorchOf(camera.stream, leaving));
    if (setTorch) return { ...camera, setTorch };
    tried.push(camera.stream.getVideoTracks()[0]?.getSettings().deviceId);
    // A phone turns on only one of them at a time.
    passed.abort();
    next = (await listBackCameras()).find((each) => !tried.includes(each));
    leaving.throwIfAborted();
    if (next === undefined) throw new NoLightError();
  }
}

/** They have names only once somebody has allowed the camera. */
export const isFacingBack = ({ label }: MediaDeviceInfo): boolean =>
  /back|rear|arri|environment/i.test(label);

async function listBackCameras(): Promise<string[]> {
  const devices = await navigator.mediaDevices.enumerateDevices();
  return devices
    .filter((device) => device.kind === 'videoinput' && isFacingBack(device))
    .map(({ deviceId }) => deviceId);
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

const longestSilence = 1_000;
const pause = 100;

/** Some phones know of their light only some time after the camera has started, and nothing tells when. */
async function lateTorchOf(stream: MediaStream, leaving: AbortSignal): Promise<Camera['setTorch']> {
  for (let waited = 0; waited < longestSilence && !leaving.aborted; waited += pause) {
    await new Promise((resolve) => setTimeout(resolve, pause));
    const setTorch = torchOf(stream);
    if (setTorch) return setTorch;
  }
  leaving.throwIfAborted();
  return null;
}
