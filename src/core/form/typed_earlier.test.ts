import { afterEach, expect, test, vi } from 'vitest';
import { createFormMap } from './form_map';
import { beginNow, bringBack, earlierAnswers, noteTyping, typedEarlier } from './typed_earlier';

afterEach(() => vi.useRealTimers());

const minute = 60_000;

/** The form as it opens with what this phone has kept of the last one. */
function openForm(kept = {}) {
  const form = createFormMap({ unit: '°C' }, beginNow(kept));
  noteTyping(form);
  return form;
}

test('what was typed more than a quarter of an hour ago is put aside, and comes back whole', () => {
  vi.useFakeTimers({ now: new Date('2027-01-01T23:50:00') });
  const evening = openForm();
  evening.change({ value: '40.2', steps: { sent: true } });
  vi.advanceTimersByTime(14 * minute);
  // Midnight and a reload take nothing from who is still at it.
  const reloaded = openForm(evening.unsaved());
  expect(reloaded.values()).toMatchObject({ value: '40.2', steps: { sent: true } });
  reloaded.change({ site: 'ORAL' });
  vi.advanceTimersByTime(14 * minute);
  expect(openForm(reloaded.unsaved()).values().value).toBe('40.2');

  vi.advanceTimersByTime(8 * 60 * minute);
  expect(reloaded.values().value).toBe('40.2');
  const morning = openForm(reloaded.unsaved());
  expect(morning.values()).toEqual({ unit: '°C', earlier: [reloaded.unsaved()] });
  expect(morning.isUnsaved()).toBe(false);
  morning.change({ value: '37.5' });

  const [put] = earlierAnswers(morning.values());
  const again = createFormMap({ unit: '°C' }, bringBack(morning, put ?? {}));
  expect(again.values()).toMatchObject({ value: '40.2', site: 'ORAL', steps: { sent: true } });
  // Another answer makes no new reading of it.
  again.change({ site: 'RECTAL' });
  expect(typedEarlier(again.values().typedAt, 'value')?.at).toBe(
    new Date('2027-01-01T23:50:00').toISOString(),
  );
  expect(earlierAnswers(again.values())).toMatchObject([{ value: '37.5' }]);
  // What was saved is gone, and what was put aside still waits.
  again.markSaved();
  expect(earlierAnswers(again.unsaved())).toHaveLength(1);
});

test('a clock that an empty battery has set back makes nothing new', () => {
  vi.useFakeTimers({ now: new Date('2027-01-01T23:50:00') });
  const form = openForm();
  form.change({ value: '40.2' });
  vi.setSystemTime(new Date('2015-01-01T00:00:00'));
  expect(openForm(form.unsaved()).values().value).toBeUndefined();
});

test('what was kept before anybody noted when it was typed passes for nothing new either', () => {
  expect(openForm({ value: '40.2' }).values()).toEqual({ unit: '°C', earlier: [{ value: '40.2' }] });
});
