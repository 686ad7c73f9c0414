import { beforeEach, expect, test, vi } from 'vitest';
import { StepsDone } from './steps_done';

let signedIn = 'espérance';
vi.stubGlobal('localStorage', { getItem: () => JSON.stringify({ user: { id: signedIn } }) });
beforeEach(() => {
  signedIn = 'espérance';
});

test('what has succeeded is not repeated after a restart, unless it has changed', async () => {
  let kept: unknown = null;
  const keep = async (done: unknown) => {
    kept = JSON.parse(JSON.stringify(done));
  };
  const save = vi.fn(async () => ({ org_id: 'one' }));
  const first = new StepsDone(undefined, keep);
  await first.once('save', { name: 'Bondeko', zone: 'Gombe' }, save);
  await expect(first.once('send', null, () => Promise.reject(new Error('cut off')))).rejects.toThrow();

  const second = new StepsDone(kept, keep);
  expect(await second.once('save', { zone: 'Gombe', name: 'Bondeko' }, save)).toEqual({ org_id: 'one' });
  expect(save).toHaveBeenCalledTimes(1);
  expect(await second.once('send', null, () => 'sent')).toBe('sent');
  expect(second.wasDoneOtherwise('save', { name: 'Boboto' })).toBe(true);
  await second.once('save', { name: 'Boboto' }, save);
  expect(save).toHaveBeenCalledTimes(2);
});

test('nothing is done or kept in the name of somebody who has signed in meanwhile', async () => {
  const keep = vi.fn(async () => {});
  const progress = new StepsDone(undefined, keep);
  const upload = progress.once('upload', null, async () => {
    signedIn = 'solange';
  });
  await expect(upload).rejects.toThrow();
  await expect(progress.once('save', null, () => 'saved')).rejects.toThrow();
  expect(keep).not.toHaveBeenCalled();
});
