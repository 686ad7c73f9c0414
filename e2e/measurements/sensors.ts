import type { Page } from '@playwright/test';

interface SimulatedPhone {
  /** Beats a minute of the finger on the lens. */
  pulse: number;
  isLit: boolean;
  camera: MediaStreamTrack | null;
  /** The pictures that have been looked at since the light went on. */
  pictures: number;
}

/**
 * Gives this phone's camera a light, and lays a finger on it: its pictures come as fast as somebody looks at them, and
 * tell a time of their own, however slow the machine is.
 */
export const layFingerOnCamera = (page: Page): Promise<unknown> =>
  page.addInitScript(() => {
    const phone: SimulatedPhone = Object.assign(globalThis, {
      pulse: 72,
      isLit: false,
      camera: null,
      pictures: 0,
    });
    const frameLength = 1000 / 30;
    const measured = 30.5 * 30;
    const track = MediaStreamTrack.prototype;
    const { getCapabilities } = track;
    track.getCapabilities = function () {
      phone.camera = this;
      return { ...getCapabilities.call(this), torch: true };
    };
    track.applyConstraints = async () => {
      phone.isLit = true;
    };
    HTMLVideoElement.prototype.requestVideoFrameCallback = (look) => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => {
        if (phone.pictures >= measured) return;
        if (phone.isLit) phone.pictures += 1;
        const captureTime = phone.pictures * frameLength;
        look(captureTime, { captureTime } as VideoFrameCallbackMetadata);
      };
      port2.postMessage(null);
      return 0;
    };
    const Frame = VideoFrame;
    const [codedWidth, codedHeight] = [64, 36];
    globalThis.VideoFrame = class {
      constructor() {
        const beat = (2 * Math.PI * phone.pictures * phone.pulse) / 1800;
        const light = 120 + 8 * Math.sin(beat) + 3 * Math.sin(2 * beat + 1);
        const picture = new Uint8Array((codedWidth * codedHeight * 3) / 2).fill(Math.round(light));
        // biome-ignore lint/correctness/noConstructorReturn: it stands for the browser's own
        return new Frame(picture, { format: 'I420', codedWidth, codedHeight, timestamp: 0 });
      }
    } as unknown as typeof VideoFrame;
  });

/** For the next measurement, which begins when the light goes on again. */
export const setPulse = (page: Page, pulse: number): Promise<unknown> =>
  page.evaluate((beats) => Object.assign(globalThis, { pulse: beats, isLit: false, pictures: 0 }), pulse);

export const picturesSeen = (page: Page): Promise<number> =>
  page.evaluate(() => (globalThis as unknown as SimulatedPhone).pictures);

export const isCameraOn = (page: Page): Promise<boolean> =>
  page.evaluate(() => (globalThis as unknown as SimulatedPhone).camera?.readyState === 'live');

/** Lets the phone feel a minute of so many steps, all at once. */
export const walkAMinute = (page: Page, steps: number): Promise<unknown> =>
  page.evaluate((cadence) => {
    for (let event = 0; event < 3600; event += 1) {
      const z = 9.8 + 2 * Math.sin((2 * Math.PI * event * cadence) / 3600);
      const moved = new DeviceMotionEvent('devicemotion', {
        accelerationIncludingGravity: { x: 0, y: 0, z },
      });
      Object.defineProperty(moved, 'timeStamp', { value: event * (1000 / 60) });
      dispatchEvent(moved);
    }
  }, steps);
