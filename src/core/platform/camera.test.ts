import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { NoLightError, openLitCamera } from './camera';

interface PhoneCamera {
  label: string;
  /** After how many milliseconds it tells of its light; never without one. */
  tellsOfLight?: number;
}

/** The cameras that are on, and all that were. */
let on: string[] = [];
let used: string[] = [];

function givePhone(...cameras: PhoneCamera[]): void {
  const open = async ({ video }: { video: { deviceId?: { exact: string } } }) => {
    const camera = cameras.find(({ label }) => label === video.deviceId?.exact) ?? cameras[0];
    const { label, tellsOfLight = Number.POSITIVE_INFINITY } = camera as PhoneCamera;
    const openedAt = Date.now();
    if (on.length > 0) throw new DOMException('Only one at a time', 'NotReadableError');
    on.push(label);
    used.push(label);
    const track = {
      stop: () => {
        on = on.filter((each) => each !== label);
      },
      getSettings: () => ({ deviceId: label }),
      getCapabilities: () => (Date.now() - openedAt >= tellsOfLight ? { torch: true } : {}),
    };
    return { getTracks: () => [track], getVideoTracks: () => [track] };
  };
  const listed = cameras.map(({ label }) => ({ kind: 'videoinput', label, deviceId: label }));
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: open, enumerateDevices: async () => listed } });
}

beforeEach(() => {
  vi.useFakeTimers();
  on = [];
  used = [];
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const wide = { label: 'camera 2, facing back' };
const front = { label: 'camera 1, facing front' };

test.each([
  ['tells of its light at once', [{ ...wide, tellsOfLight: 0 }], ['camera 2, facing back']],
  ['tells of it late', [{ ...wide, tellsOfLight: 400 }], ['camera 2, facing back']],
  [
    'has it beside another camera',
    [wide, front, { label: 'camera 0, facing back', tellsOfLight: 0 }],
    ['camera 2, facing back', 'camera 0, facing back'],
  ],
])('finds the light of a phone that %s', async (_what, cameras, tried) => {
  givePhone(...cameras);
  const leaving = new AbortController();
  const opening = openLitCamera(leaving.signal, 320);
  await vi.runAllTimersAsync();
  await opening;
  expect(used).toEqual(tried);
  expect(on).toEqual(tried.slice(-1));
  leaving.abort();
  expect(on).toEqual([]);
});

test('leaves no camera on that has no light, nor one that is given up while it starts', async () => {
  givePhone(wide, front);
  const opening = openLitCamera(new AbortController().signal, 320).catch((failure) => failure);
  await vi.runAllTimersAsync();
  expect(await opening).toBeInstanceOf(NoLightError);
  expect(on).toEqual([]);

  const leaving = new AbortController();
  const left = openLitCamera(leaving.signal, 320).catch((failure) => failure);
  leaving.abort();
  await vi.runAllTimersAsync();
  expect((await left).name).toBe('AbortError');
  expect(on).toEqual([]);
});
