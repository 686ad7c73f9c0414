import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { EmergencyCategory } from '../../../contract/emergency';
import type { OpenPage } from '../../core/navigation/page_stack';
import { AlertSender } from './alert_sender';
import { type EmergencyAlert, firstChoices } from './emergency_alert';

const phone = vi.hoisted(() => ({
  kept: null as object | null,
  isReading: Promise.resolve() as Promise<unknown>,
  isOffline: false,
  untilReachable: () => {},
  /** What has left this phone, with what settles each. */
  sent: [] as { id: string; category: string; arrive: () => void; fail: () => void }[],
  /** The emergencies that somebody may come for, as far as the backend knows. */
  open: [] as string[],
}));
vi.mock('../../core/backend/stored_session', () => ({
  userIdOrNull: () => 'anna',
  signedInUserId: () => 'anna',
}));
vi.mock('../../core/backend/live_token', () => ({ forNobodyElse: () => (awaited: unknown) => awaited }));
vi.mock('../../core/account/holders', () => ({ currentHolders: () => ({ getQueryData: () => undefined }) }));
vi.mock('../../core/navigation/page_stack', () => ({ isPageOnTop: () => true, isPageOpen: () => true }));
vi.mock('../../core/platform/location', () => ({ bestCurrentPosition: async () => null }));
vi.mock('../../core/platform/network', () => ({
  isOffline: () => phone.isOffline,
  repeatUntilReachable(work: () => void) {
    phone.untilReachable = work;
    return () => {};
  },
  untilNextTry: () => new Promise((resolve) => setTimeout(resolve)),
}));
vi.mock('../../core/offline/kept_by_person', () => ({
  keptByPerson: () => ({
    async load() {
      await phone.isReading;
      return phone.kept;
    },
    async save(map: object) {
      phone.kept = map;
    },
  }),
}));
vi.mock('./tell_place', () => ({ tellPlaceOnceTaken: () => {} }));
vi.mock('./emergency_conversation', () => ({ earlierConversationsIn: () => [] }));
vi.mock('./emergency_service', () => ({
  EmergencyService: {
    triggerEmergency: (category: EmergencyCategory, id: string) =>
      new Promise((resolve, reject) => {
        const result = { eventId: `event of ${id}`, respondersNotified: 1, publicNumbers: [] };
        phone.sent.push({
          id,
          category,
          arrive() {
            phone.open.push(result.eventId);
            resolve(result);
          },
          fail: () => reject(new Error('lost')),
        });
      }),
    async readOpenEmergencies() {
      if (phone.isOffline) throw new TypeError('Failed to fetch');
      return phone.open;
    },
    async cancelEmergencyRequest(eventId: string) {
      phone.open = phone.open.filter((id) => id !== eventId);
    },
  },
}));

const settled = () => new Promise((resolve) => setTimeout(resolve));

async function openPage(): Promise<AlertSender> {
  const sender = new AlertSender(firstChoices, {} as OpenPage);
  sender.start();
  await settled();
  return sender;
}

async function press(sender: AlertSender): Promise<void> {
  await sender.submitEmergencyRequest();
  await settled();
}

async function answer(how: 'arrive' | 'fail', place = phone.sent.length - 1): Promise<void> {
  phone.sent[place]?.[how]();
  await settled();
}

const categories = () => phone.sent.map(({ category }) => category);
const isOneAlert = () => new Set(phone.sent.map(({ id }) => id)).size === 1;

beforeEach(() => {
  Object.assign(phone, { kept: null, isReading: Promise.resolve(), isOffline: false, sent: [], open: [] });
});

test('what she corrects after a failure is the same alert, whether she presses again or not', async () => {
  const sender = await openPage();
  await press(sender);
  await answer('fail');
  sender.choose({ category: 'TRAUMA' });
  await press(sender);
  await answer('fail');
  sender.choose({ category: 'BREATHING' });
  phone.untilReachable();
  await settled();
  await answer('arrive');
  expect(categories()).toEqual(['MEDICAL', 'TRAUMA', 'BREATHING']);
  expect(isOneAlert()).toBe(true);
  expect(sender.shown()).toMatchObject({ category: 'BREATHING', result: expect.anything() });
  phone.untilReachable();
  expect(phone.sent).toHaveLength(3);
});

test('what she corrects while it is on its way arrives too, also over a line that fails once more', async () => {
  const sender = await openPage();
  await press(sender);
  sender.choose({ category: 'TRAUMA' });
  await answer('arrive');
  await answer('fail');
  expect(phone.sent).toHaveLength(2);
  phone.untilReachable();
  await settled();
  await answer('arrive');
  phone.untilReachable();
  expect(categories()).toEqual(['MEDICAL', 'TRAUMA', 'TRAUMA']);
  expect(isOneAlert()).toBe(true);
});

test('two taps are one alert, also before the phone has read with what the page goes on', async () => {
  const before = await openPage();
  await press(before);
  await answer('fail');
  let read = () => {};
  phone.isReading = new Promise<void>((resolve) => {
    read = resolve;
  });
  const reloaded = await openPage();
  reloaded.choose({ category: 'TRAUMA' });
  void reloaded.submitEmergencyRequest();
  void reloaded.submitEmergencyRequest();
  read();
  await vi.waitFor(() => expect(categories()).toEqual(['MEDICAL', 'TRAUMA']));
  expect(isOneAlert()).toBe(true);
});

test('another victim is another opening, and nobody’s alert stays behind', async () => {
  phone.isOffline = true;
  const first = await openPage();
  await press(first);
  await answer('fail');
  phone.kept = { ...phone.kept, isPageOpen: false };
  const second = await openPage();
  expect(second.shown()).toBeNull();
  // Of one accident both say the same.
  await press(second);
  await answer('fail');
  phone.isOffline = false;
  phone.sent = [];
  phone.untilReachable();
  await settled();
  expect(categories()).toEqual(['MEDICAL', 'MEDICAL']);
  expect(isOneAlert()).toBe(false);
});

describe('one that is taken back', () => {
  const takeBack = (sender: AlertSender) => sender.takeBack(sender.shown() as EmergencyAlert);
  const alerts = (sender: AlertSender) => sender.state.getState().alerts;

  test('has never left a phone without a network, and nobody is asked about it', async () => {
    phone.isOffline = true;
    const sender = await openPage();
    await press(sender);
    await answer('fail');
    takeBack(sender);
    expect(alerts(sender)).toEqual([]);
    phone.isOffline = false;
    phone.untilReachable();
    await settled();
    expect(phone.sent).toHaveLength(1);
  });

  test.each([
    ['never arrived: nobody is alarmed to find that out', false, 1],
    ['arrived, though its answer was lost: it is cancelled once there is a network', true, 2],
  ])('%s', async (_what, hasArrived, requests) => {
    const sender = await openPage();
    await press(sender);
    await answer('fail');
    if (hasArrived) phone.open = [`event of ${phone.sent[0]?.id}`];
    phone.isOffline = true;
    takeBack(sender);
    await settled();
    expect(sender.shown()).toBeNull();
    expect(alerts(sender)).toMatchObject([{ isTakenBack: true }]);
    phone.isOffline = false;
    if (hasArrived) {
      await vi.waitFor(() => expect(phone.sent).toHaveLength(2));
      await answer('arrive');
    }
    await vi.waitFor(() => expect(alerts(sender)).toEqual([]));
    expect(phone.open).toEqual([]);
    expect(phone.sent).toHaveLength(requests);
    expect(isOneAlert()).toBe(true);
  });

  test('on its way is cancelled as soon as it has arrived', async () => {
    const sender = await openPage();
    await press(sender);
    takeBack(sender);
    expect(alerts(sender)).toMatchObject([{ isTakenBack: true }]);
    await answer('arrive');
    await vi.waitFor(() => expect(alerts(sender)).toEqual([]));
    expect(phone.open).toEqual([]);
    expect(phone.sent).toHaveLength(1);
  });
});
