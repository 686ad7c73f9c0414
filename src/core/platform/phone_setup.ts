import { readPreference, writePreference } from '../state/preferences';

/**
 * What lets calls and alerts through. A key is absent where the browser can't tell, and where there is nothing to
 * allow: a computer without a camera.
 */
export interface PhoneSetup {
  notifications?: boolean;
  battery?: boolean;
  backgroundAllowed?: boolean;
  dataSaverOff?: boolean;
  fullScreen?: boolean;
  microphone?: boolean;
  camera?: boolean;
  location?: boolean;
  /** In lower case. */
  manufacturer?: string;
}

export type PhonePermission = 'notifications' | 'microphone' | 'camera' | 'location';
export type PhoneSettings = 'battery' | 'app' | 'autostart' | 'dataSaver' | 'fullScreenCalls';

export interface Phone {
  readSetup(): Promise<PhoneSetup>;
  /** Lets the phone ask the person; call it straight from a tap. It waits for as long as she does. */
  request(permissions: readonly PhonePermission[]): Promise<void>;
  openSettings(settings: PhoneSettings): Promise<void>;
}

const simulatedPhoneKey = 'tuvela.simulated_phone';

/** The phone in somebody's hand, or the one that developers simulate where a browser knows too little. */
export async function readPhone(): Promise<Phone> {
  if (import.meta.env.MODE === 'sandbox' && readPreference(simulatedPhoneKey) != null)
    return (await import('./simulated_phone')).simulatePhone(simulatedPhoneKey);
  return browserPhone;
}

/** Whether the application was installed, so that no address bar leads to its permissions. */
export const isInstalled = (): boolean => matchMedia('(display-mode: standalone)').matches;

const browserPhone: Phone = {
  async readSetup() {
    const devices = (await navigator.mediaDevices?.enumerateDevices()) ?? [];
    const has = (kind: MediaDeviceKind) => devices.some((device) => device.kind === kind);
    const [microphone, camera, location] = await Promise.all([
      has('audioinput') ? isAllowed('microphone') : undefined,
      has('videoinput') ? isAllowed('camera') : undefined,
      isAllowed('location'),
    ]);
    const notifications = 'Notification' in globalThis ? Notification.permission === 'granted' : undefined;
    return { notifications, microphone, camera, location };
  },

  async request(permissions) {
    const asks = (permission: PhonePermission) => permissions.includes(permission);
    // All at once, since a question that nobody answers would hold up the others.
    await Promise.allSettled([
      asks('notifications') && Notification.requestPermission(),
      (asks('microphone') || asks('camera')) && requestMedia(asks('microphone'), asks('camera')),
      asks('location') && requestLocation(),
    ]);
  },

  // None of what a browser tells about has such a page; the person has to find her way there.
  async openSettings() {},
};

const agreedKey = (permission: PhonePermission) => `tuvela.agreed.${permission}`;

/** Some browsers ask again at every use. Whoever has agreed once has done what she can. */
async function isAllowed(permission: 'microphone' | 'camera' | 'location'): Promise<boolean | undefined> {
  try {
    const name = permission === 'location' ? 'geolocation' : permission;
    const { state } = await navigator.permissions.query({ name });
    return state === 'granted' || (state === 'prompt' && readPreference(agreedKey(permission)) != null);
  } catch {
    return undefined;
  }
}

async function requestMedia(audio: boolean, video: boolean): Promise<void> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio, video });
  for (const track of stream.getTracks()) track.stop();
  if (audio) writePreference(agreedKey('microphone'), '1');
  if (video) writePreference(agreedKey('camera'), '1');
}

async function requestLocation(): Promise<void> {
  const isRefused = await new Promise<boolean>((resolve) => {
    // Nobody needs the place itself yet: any answer but a refusal will do, and comes at once.
    navigator.geolocation.getCurrentPosition(
      () => resolve(false),
      ({ code, PERMISSION_DENIED }) => resolve(code === PERMISSION_DENIED),
      { maximumAge: Number.POSITIVE_INFINITY, timeout: 0 },
    );
  });
  if (!isRefused) writePreference(agreedKey('location'), '1');
}
