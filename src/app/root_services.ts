import { touchSessionOnResume } from '../core/account/device_session';
import { currentHolders } from '../core/account/holders';
import { sessionProvider } from '../core/account/session';
import { readBackendClient } from '../core/backend/backend';
import { loadForms } from '../core/form/form_dialog';
import { pageStack } from '../core/navigation/page_stack';
import { sendWaiting, sendWith } from '../core/offline/waiting';
import { isInSight, onResume, whenIdle } from '../core/platform/app_lifecycle';
import { loadAhead } from '../core/platform/late_files';
import { onNetworkBack } from '../core/platform/network';
import { phoneClock } from '../core/state/server_clock';
import { noticeNewDay, todayProvider } from '../core/state/today';
import { noteTime } from '../core/state/turned_clock';
import { takeNewVersionAlone } from './new_version';

const flushInterval = 15_000;
const newDayInterval = 10_000;
const newVersionInterval = 60 * 60 * 1000;
/** A phone often says that the network is back before anything gets through. */
const untilNetworkHolds = 5_000;

/** What sends what waits on this phone. */
sendWith({
  'tuvela.connect_outbox.v1': async () =>
    (await import('../features/connect/messages/connect_outbox')).ConnectOutbox,
  'tuvela.picture_outbox.v1': async () =>
    (await import('../features/connect/messages/attachments/picture_outbox')).PictureOutbox,
  'tuvela.photo_outbox.v1': async () => (await import('../features/photos/photo_outbox')).PhotoOutbox,
  'tuvela.measurement_outbox.v1': async () =>
    (await import('../features/measurements/readings/measurement_outbox')).MeasurementOutbox,
  'tuvela.bedside_outbox.v1': async () =>
    (await import('../features/measurements/readings/measurement_outbox')).BedsideOutbox,
  'tuvela.smart_session_outbox.v1': async () =>
    (await import('../features/measurements/phone_sensors/sensor_sessions')).SensorSessionOutbox,
  'tuvela.side_effect_outbox.v1': async () =>
    (await import('../features/oncology/record/side_effect_outbox')).SideEffectOutbox,
  'tuvela.adverse_event_outbox.v1': async () =>
    (await import('../features/pharmacy/medicines/adverse_event_outbox')).AdverseEventOutbox,
  'tuvela.dose_outbox.v1': async () =>
    (await import('../features/pharmacy/medicines/dose_outbox')).DoseOutbox,
});

async function flushOutboxes(how?: 'repeat'): Promise<void> {
  if (sessionProvider.getState().phase === 'active') await sendWaiting(how);
}

/** Calls ring on any page, but the first one comes before them. */
const watchForCalls = async () =>
  (await import('../features/calls/ringing/incoming_call_watcher')).watchIncomingCalls();

/** Messages and taps on notifications reach the open application; without the file they wait for the next start. */
const watchNotifications = async () =>
  (await import('../features/connect/notifications/follow_notifications')).followNotifications();

/** The backend has chosen by the day, too: what is on the screen is read again, as after a missing network. */
const readNewDay = () =>
  currentHolders().invalidateQueries({
    predicate: ({ observers }) =>
      observers.some(({ options }) => options.staleTime !== Number.POSITIVE_INFINITY),
  });

/** A renewal may take as long as an outage; what waits to be sent has given up waiting for the token meanwhile. */
async function flushAfterRenewal(): Promise<void> {
  const { auth } = await readBackendClient();
  auth.onAuthStateChange((event) => {
    if (event === 'TOKEN_REFRESHED') void flushOutboxes('repeat');
  });
}

/**
 * Behind the first page that isn't the home page: whatever it asks for can then be written at a bed or on the road, and
 * while a new version takes the place of this one.
 */
function bringForms(): void {
  const stop = pageStack.subscribe(({ pages }) => {
    if (pages.at(-1)?.location === '/') return;
    stop();
    whenIdle(() => loadAhead(loadForms));
  });
}

/** What runs from the first session on, whatever page is open. */
export function startRootServices(): void {
  onResume(async () => {
    await touchSessionOnResume();
    await flushOutboxes();
  });
  onNetworkBack(async () => {
    await flushOutboxes();
    setTimeout(() => void flushOutboxes(), untilNetworkHolds);
  });
  // The first page comes before what was written earlier.
  whenIdle(() => void flushOutboxes());
  whenIdle(() => void flushAfterRenewal().catch(() => {}));
  whenIdle(() => void watchForCalls().catch(() => {}));
  whenIdle(() => void watchNotifications().catch(() => {}));
  bringForms();
  // Also when the backend answers again that has been out of reach since the start.
  sessionProvider.subscribe(({ phase }) => {
    if (phase === 'active') whenIdle(() => void flushOutboxes());
  });
  // The browser doesn't notice each time that the network is back.
  setInterval(() => isInSight() && void flushOutboxes('repeat'), flushInterval);
  onResume(noticeNewDay);
  setInterval(noticeNewDay, newDayInterval);
  setInterval(noteTime, newDayInterval);
  phoneClock.subscribe(noticeNewDay);
  todayProvider.subscribe(() => void readNewDay());
  setInterval(() => void takeNewVersionAlone().catch(() => {}), newVersionInterval);
}
