import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sendWithProgress } from './send_with_progress';

/** A request whose bytes leave the phone when the test says so. */
class SlowRequest {
  static last: SlowRequest;
  upload: { onprogress?: (event: { loaded: number; total: number }) => void } = {};
  onload = () => {};
  onloadend = () => {};
  status = 200;
  responseText = 'stored';
  open = vi.fn();
  setRequestHeader = vi.fn();
  send = vi.fn();
  abort = vi.fn(() => this.onloadend());
  constructor() {
    SlowRequest.last = this;
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('XMLHttpRequest', SlowRequest);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('a photo may take minutes as long as something moves, and is given up once nothing does', async () => {
  const shares: number[] = [];
  const sending = sendWithProgress((share) => shares.push(share))('/object', {
    method: 'POST',
    body: 'photo',
  });
  const { upload, abort, onload, onloadend } = SlowRequest.last;
  for (let loaded = 1; loaded <= 8; loaded += 1) {
    await vi.advanceTimersByTimeAsync(25_000);
    upload.onprogress?.({ loaded, total: 8 });
  }
  expect(shares.at(-1)).toBe(1);
  onload();
  onloadend();
  expect(await (await sending).text()).toBe('stored');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(abort).not.toHaveBeenCalled();

  // What the phone has taken in at once may need minutes to leave it.
  const swallowed = sendWithProgress(() => {})('/object', { method: 'POST', body: 'photo' });
  const photo = SlowRequest.last;
  photo.upload.onprogress?.({ loaded: 1_000_000, total: 1_000_000 });
  await vi.advanceTimersByTimeAsync(500_000);
  photo.onload();
  photo.onloadend();
  expect((await swallowed).ok).toBe(true);

  const stuck = sendWithProgress(() => {})('/object', { method: 'POST', body: 'photo' });
  const lost = expect(stuck).rejects.toMatchObject({ name: 'TimeoutError' });
  await vi.advanceTimersByTimeAsync(30_000);
  await lost;
  expect(SlowRequest.last.abort).toHaveBeenCalled();
});
