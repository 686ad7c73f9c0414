import { beforeEach, expect, test, vi } from 'vitest';

type Found = (position: { coords: { latitude: number; longitude: number } }) => void;

/** A phone that needs so many milliseconds for each kind of position; null where it never finds one. */
async function searchOn(satellites: number | null, network: number | null) {
  const getCurrentPosition = (
    found: Found,
    failed: () => void,
    { enableHighAccuracy, timeout }: PositionOptions,
  ) => {
    const takes = enableHighAccuracy ? satellites : network;
    const coords = enableHighAccuracy ? { latitude: 1, longitude: 1 } : { latitude: 2, longitude: 2 };
    setTimeout(() => (takes === null ? failed() : found({ coords })), takes ?? timeout);
  };
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } });
  const { bestCurrentPosition } = await import('./location');
  const startedAt = Date.now();
  const search = bestCurrentPosition().then((position) => [
    position?.latitude ?? null,
    Date.now() - startedAt,
  ]);
  await vi.advanceTimersByTimeAsync(60_000);
  return search;
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.resetModules();
});

test.each([
  ['under the open sky', 900, 100, [1, 900]],
  ['indoors', 20_000, 300, [2, 2_500]],
  ['where only satellites know', 5_000, null, [1, 5_000]],
  ['where nothing knows in time', null, null, [null, 8_000]],
] as const)('%s nobody waits longer than she must', async (_place, satellites, network, expected) => {
  expect(await searchOn(satellites, network)).toEqual(expected);
});

test('what was found before the clock was put back says nothing about where she is now', async () => {
  await searchOn(900, 100);
  vi.setSystemTime(Date.now() - 3_600_000);
  expect(await searchOn(5_000, 300)).toEqual([2, 2_500]);
});
