import { create } from 'zustand';
import { onResume } from '../../core/platform/app_lifecycle';
import { hasActiveCall } from '../../core/platform/current_call';
import {
  type PhonePermission,
  type PhoneSettings,
  type PhoneSetup,
  readPhone,
} from '../../core/platform/phone_setup';
import { readSecure, writeSecure } from '../../core/platform/secure_storage';
import { missingReliabilityItems, type ReliabilityItem } from './reliability_items';

const autostartKey = 'tuvela.autostart.confirmed.v1';
const refreshAfter = 3000;

interface ReliabilityChecklist {
  setup: PhoneSetup | null;
  isCallActive: boolean;
  isAutostartConfirmed: boolean;
  /** What the person has tried to turn on, and is still off: she is told how to do it by hand. */
  tried: ReadonlySet<ReliabilityItem>;
}

export const reliabilityChecklist = create<ReliabilityChecklist>(() => ({
  setup: null,
  isCallActive: false,
  isAutostartConfirmed: false,
  tried: new Set(),
}));

const missingItems = (): ReliabilityItem[] => {
  const { setup, isAutostartConfirmed } = reliabilityChecklist.getState();
  return missingReliabilityItems(setup, isAutostartConfirmed);
};

async function refreshCallSetupStatus(): Promise<void> {
  const setup = await readPhone()
    .then((phone) => phone.readSetup())
    .catch(() => null);
  reliabilityChecklist.setState({ setup, isCallActive: hasActiveCall() });
}

/** Follows the phone's setup until the answer is called. */
export function startReliabilityChecklist(): () => void {
  void readSecure(autostartKey)
    .then((confirmed) => reliabilityChecklist.setState({ isAutostartConfirmed: confirmed === '1' }))
    .catch(() => {})
    .then(refreshCallSetupStatus);
  const stopListening = onResume(refreshCallSetupStatus);
  const timer = setInterval(() => {
    if (missingItems().length > 0) void refreshCallSetupStatus();
  }, refreshAfter);
  return () => {
    clearInterval(timer);
    stopListening();
  };
}

const permissionsOf: Partial<Record<ReliabilityItem, PhonePermission[]>> = {
  notifications: ['notifications'],
  micCamera: ['microphone', 'camera'],
  location: ['location'],
};

function settingsOf(item: ReliabilityItem): PhoneSettings {
  const { setup } = reliabilityChecklist.getState();
  switch (item) {
    case 'background':
      return setup?.battery === false ? 'battery' : 'app';
    case 'autostart':
      return 'autostart';
    case 'data':
      return 'dataSaver';
    case 'fullScreen':
      return 'fullScreenCalls';
    default:
      return 'app';
  }
}

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Turns items on, as far as a page can. */
async function turnOn(items: readonly ReliabilityItem[]): Promise<void> {
  const { setup } = reliabilityChecklist.getState();
  const permissions = items.flatMap((item) => permissionsOf[item] ?? []);
  const phone = await readPhone();
  if (permissions.length > 0) {
    const answer = phone.request(permissions.filter((permission) => setup?.[permission] === false));
    // The browser may keep its question to itself; then the person has to know what else she can do.
    await Promise.race([answer, pause(refreshAfter)]);
    void answer.then(refreshCallSetupStatus);
  } else {
    for (const item of items) await phone.openSettings(settingsOf(item));
  }
  await refreshCallSetupStatus();
  reliabilityChecklist.setState(({ tried }) => ({ tried: new Set([...tried, ...items]) }));
}

export const fixReliabilityItem = (item: ReliabilityItem): Promise<void> => turnOn([item]);

/** Asks for all permissions together; what they leave missing is turned on one by one. */
export function turnOnAllReliabilityItems(): Promise<void> {
  const { tried } = reliabilityChecklist.getState();
  const missing = missingItems();
  const untried = missing.filter((item) => permissionsOf[item] && !tried.has(item));
  return turnOn(untried.length > 0 ? untried : missing.slice(0, 1));
}

/** Kept first: whoever closes the application as soon as she is let in isn't asked again. */
export function confirmAutostart(): void {
  void writeSecure(autostartKey, '1')
    .catch(() => {})
    .then(() => reliabilityChecklist.setState({ isAutostartConfirmed: true }));
}
