import { closeNotification } from '../platform/shown_notifications';

/**
 * Calls that somebody has answered in their notification, maybe while the application was closed. The service worker
 * keeps them for the page that joins or refuses them with the person's session, which only pages have.
 */
export interface SystemCall {
  id: string;
  video: boolean;
  /** False when the person has refused it. */
  isAccepted: boolean;
}

const store = 'tuvela-calls';
const addressOf = (callId: string) => `/answered-call/${encodeURIComponent(callId)}`;
/** Nobody waits longer for an answer; a microphone mustn't open for what was accepted long ago. */
const longestKept = 120_000;

/** The tag of the notification with which a call rings. */
export const callTagOf = (callId: string): string => `call-${callId}`;

export async function keepAnsweredCall(call: SystemCall): Promise<void> {
  await (await caches.open(store)).put(
    addressOf(call.id),
    Response.json({ ...call, answeredAt: Date.now() }),
  );
}

/** The calls that were answered in their notification and that `endSystemCallUi` hasn't ended yet. */
export async function fetchActiveSystemCalls(): Promise<SystemCall[]> {
  const kept = await caches.open(store);
  const calls: SystemCall[] = [];
  for (const address of await kept.keys()) {
    const reply = await kept.match(address);
    const { answeredAt, ...call } = reply ? await reply.json() : {};
    if (Math.abs(Date.now() - answeredAt) < longestKept) calls.push(call);
    else await kept.delete(address);
  }
  return calls;
}

/** Takes a call's notification off the screen and forgets how it was answered there. It never fails. */
export async function endSystemCallUi(callId: string): Promise<void> {
  await Promise.allSettled([
    closeNotification(callTagOf(callId)),
    caches.open(store).then((kept) => kept.delete(addressOf(callId))),
  ]);
}

/** The message by which the service worker tells one open page to look again. */
export const callAnswered = 'tuvela.call_answered';

/**
 * Runs when a call is answered in its notification while this page is open; then `fetchActiveSystemCalls` has it. What
 * was answered earlier has to be asked for once at the start. It answers what ends that.
 */
export function onSystemCallAnswered(run: () => void): () => void {
  const hear = ({ data }: MessageEvent) => {
    if (data === callAnswered) run();
  };
  navigator.serviceWorker?.addEventListener('message', hear);
  return () => navigator.serviceWorker?.removeEventListener('message', hear);
}
