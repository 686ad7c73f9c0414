import { createHash } from 'node:crypto';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { sessionProvider } from '../../../core/account/session';
import { pageStack } from '../../../core/navigation/page_stack';
import { enterCall } from '../../../core/platform/current_call';
import { appLock, isLockExempt } from './app_lock';
import { checkPin, keepAppLock, savePin } from './lock_keeper';

const phone = vi.hoisted(() => ({
  stored: new Map<string, string>(),
  prompts: 0,
  pause: () => {},
  resume: () => {},
}));
vi.mock('../../../core/platform/secure_storage', () => ({
  readSecure: async (name: string) => phone.stored.get(name) ?? null,
  writeSecure: async (name: string, value: string) => void phone.stored.set(name, value),
  deleteSecure: async (name: string) => void phone.stored.delete(name),
}));
vi.mock('../../../core/platform/app_lifecycle', () => ({
  onPause: (run: () => void) => Object.assign(phone, { pause: run }),
  onResume: (run: () => void) => Object.assign(phone, { resume: run }),
}));
vi.mock('../../../core/platform/biometrics', () => ({
  isBiometricAvailable: async () => true,
  enrolBiometrics: async () => {},
  authenticateWithBiometrics: async () => {
    phone.prompts += 1;
    throw new Error('Another finger');
  },
}));

const show = (location: string) =>
  pageStack.setState({
    pages: [{ key: 1, presentation: 'page', location, content: null, close() {}, onClose: () => () => {} }],
  });

function leaveFor(milliseconds: number): void {
  phone.pause();
  vi.setSystemTime(Date.now() + milliseconds);
  phone.resume();
}

beforeAll(async () => {
  vi.useFakeTimers();
  show('/');
  sessionProvider.setState({ phase: 'active', userId: 'grace' });
  await keepAppLock();
  expect(appLock.getState().lockState).toBe('setup');
  await savePin('246810', true);
});
beforeEach(async () => {
  await checkPin('246810');
  expect(appLock.getState().lockState).toBe('open');
  phone.prompts = 0;
});

test('the PIN is kept as its salted hash, in the form that phones hold already', () => {
  const [salt, pin, bio] = ['salt', 'pin', 'bio'].map((part) =>
    phone.stored.get(`tuvela.lock.grace.${part}`),
  );
  expect(salt).toMatch(/^[\w-]{22}==$/);
  expect(pin).toBe(createHash('sha256').update(`${salt}:246810`).digest('hex'));
  expect(bio).toBe('1');
});

test.each([
  [59_999, 'open'],
  [60_000, 'locked'],
  [-5_000, 'locked'],
])('%i ms away leave the lock %s', (away, state) => {
  leaveFor(away);
  expect(appLock.getState().lockState).toBe(state);
  expect(phone.prompts).toBe(state === 'locked' ? 1 : 0);
});

test('setting the clock back makes no absence shorter', () => {
  phone.pause();
  vi.advanceTimersByTime(60_000);
  vi.setSystemTime(Date.now() - 30_000);
  phone.resume();
  expect(appLock.getState().lockState).toBe('locked');
});

test('whoever comes back during a call has 45 seconds, and as long as its page shows', () => {
  const endCall = enterCall('call');
  leaveFor(60_000);
  expect(isLockExempt()).toBe(true);
  vi.advanceTimersByTime(44_999);
  expect(isLockExempt()).toBe(true);
  show('/call/call');
  vi.advanceTimersByTime(60_000);
  expect(isLockExempt()).toBe(true);
  expect(phone.prompts).toBe(0);
  endCall();
  show('/');
  expect(isLockExempt()).toBe(false);
  expect(phone.prompts).toBe(1);
});

test('a phone that rings while its owner is away opens nothing', () => {
  phone.pause();
  vi.setSystemTime(Date.now() + 60_000);
  const endCall = enterCall('stranger');
  phone.resume();
  expect(isLockExempt()).toBe(false);
  endCall();
});

test('the address of a call opens nothing without the call', () => {
  show('/call/call');
  expect(isLockExempt()).toBe(false);
  const endCall = enterCall('call');
  expect(isLockExempt()).toBe(true);
  show('/call/another');
  expect(isLockExempt()).toBe(false);
  endCall();
  show('/');
});

test('the moment of grace ends by itself', () => {
  const endCall = enterCall('call');
  leaveFor(60_000);
  vi.advanceTimersByTime(45_000);
  expect(isLockExempt()).toBe(false);
  expect(appLock.getState().lockState).toBe('locked');
  expect(phone.prompts).toBe(1);
  endCall();
});

test('the first PIN is asked for here too when another tab sets it while this one registers', async () => {
  const preferences = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (name: string) => preferences.get(name) ?? null,
    setItem: (name: string, value: string) => preferences.set(name, value),
  });
  sessionProvider.setState({ phase: 'registering', userId: 'solange' });
  await vi.advanceTimersByTimeAsync(0);
  phone.stored.set('tuvela.lock.solange.pin', 'hash');
  preferences.set('tuvela.lock_holder', 'solange');
  sessionProvider.setState({ phase: 'active' });
  await vi.advanceTimersByTimeAsync(0);
  expect(appLock.getState().lockState).toBe('locked');
});
