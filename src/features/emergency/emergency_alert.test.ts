import { beforeEach, expect, test, vi } from 'vitest';
import {
  type EmergencyAlert,
  firstChoices,
  keepAlert,
  keepNews,
  mayStillGoOut,
  nowTried,
  readKeptAlert,
} from './emergency_alert';

const phone = vi.hoisted(() => {
  const screen = Object.assign(new EventTarget(), { visibilityState: 'visible' });
  Object.assign(globalThis, { document: screen });
  return { kept: null as object | null, screen };
});
vi.mock('../../core/backend/stored_session', () => ({ userIdOrNull: () => 'anna' }));
vi.mock('../../core/offline/kept_by_person', () => ({
  keptByPerson: () => ({
    load: async () => phone.kept,
    async save(map: object) {
      phone.kept = map;
    },
  }),
}));

const minute = 60_000;
const alert = (clientEventId: string, isSent: boolean, minutesAgo = 0): EmergencyAlert => ({
  ...firstChoices,
  clientEventId,
  triedAt: Date.now() - minutesAgo * minute,
  position: null,
  result: isSent ? { eventId: clientEventId, respondersNotified: 1, publicNumbers: [] } : null,
  earlierConversations: [],
});

const keptNow = async () => {
  const kept = await readKeptAlert();
  return kept && [kept, ...(kept.others ?? [])].map(({ clientEventId }) => clientEventId);
};

beforeEach(() => {
  phone.kept = null;
});

test('whoever looks at the one that goes on loses no other that has yet to go out', async () => {
  const sent = alert('sent', true);
  await keepAlert(sent, false);
  await keepAlert(alert('unsent', false), false);
  await keepAlert(sent, true);
  expect(await keptNow()).toEqual(['sent', 'unsent']);
});

test('an accident with two victims and no network: neither alert replaces the other, and each gets its own answer', async () => {
  await keepAlert(alert('first', false), false);
  await keepAlert(alert('second', false), true);
  await keepNews('first', { result: alert('first', true).result });
  const kept = await readKeptAlert();
  expect(kept).toMatchObject({ clientEventId: 'second', result: null, isPageOpen: true });
  expect(kept?.others).toMatchObject([{ clientEventId: 'first', result: { eventId: 'first' } }]);
});

test('one that nobody has heard of in time leaves the one that goes on in sight', async () => {
  await keepAlert(alert('sent', true, 30), false);
  await keepAlert(alert('late', false, 61), true);
  expect(await keptNow()).toEqual(['sent']);
  expect((await readKeptAlert())?.isPageOpen).toBe(false);
  phone.kept = null;
  await keepAlert(alert('old', true, 13 * 60), false);
  expect(await keptNow()).toBeNull();
});

test('whoever waits for hours finds the one that she looks at, not the button for a new one', async () => {
  await keepAlert(alert('sent', true, 90), true);
  expect((await readKeptAlert())?.isPageOpen).toBe(true);
});

test('the network that puts a clock right after an empty battery takes no alert away', () => {
  const years = 11 * 365 * 24 * 60;
  const goOut = [59, 61, years].map((minutesAgo) =>
    mayStillGoOut(alert(`tried ${minutesAgo} minutes ago`, false, minutesAgo)),
  );
  expect(goOut).toEqual([true, false, true]);
});

test('an alert from before the battery was empty is as old as the network then tells', async () => {
  await keepAlert(alert('before', false, 0), true);
  vi.useFakeTimers({ now: 0, toFake: ['Date'] });
  const kept = await readKeptAlert();
  vi.setSystemTime(kept ? kept.triedAt + 5 * 60 * minute : 0);
  expect(kept && mayStillGoOut(kept)).toBe(false);
  vi.useRealTimers();
});

test.each([
  ['puts its clock right by three days', 3 * 24 * 60, 'visible', true],
  ['puts its clock right by a night', 8 * 60, 'visible', true],
  // Its page has counted nothing meanwhile.
  ['wakes it after five hours', 5 * 60, 'hidden', false],
])('the network that %s', (_what, minutes, visibilityState, goesOut) => {
  const pressed = { ...alert('pressed', false), triedAt: nowTried('pressed') };
  Object.assign(phone.screen, { visibilityState }).dispatchEvent(new Event('visibilitychange'));
  vi.useFakeTimers({ now: Date.now() + minutes * minute, toFake: ['Date'] });
  expect(mayStillGoOut(pressed)).toBe(goesOut);
  vi.useRealTimers();
});
