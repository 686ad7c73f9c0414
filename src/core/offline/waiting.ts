import type { KeptName, OutboxName } from '../platform/kept_names';
import { keptQueue } from './kept_queue';

/** An `outbox`, as far as it sends. */
interface Sender {
  flush: () => Promise<unknown>;
  repeat: () => Promise<unknown>;
}

/** Most phones have nothing to send, and needn't load what would. */
const senders = new Map<KeptName, () => Promise<Sender>>();

export function sendWith(loaders: Record<OutboxName, () => Promise<Sender>>): void {
  for (const [name, load] of Object.entries(loaders)) senders.set(name as OutboxName, load);
}

/** Whether something waits there of the signed-in person, or of the one who is named. */
export const isWaiting = async (name: KeptName, userId?: string): Promise<boolean> =>
  (await keptQueue(name).read(userId)).length > 0;

export const isAnythingWaiting = async (): Promise<boolean> =>
  (await Promise.all([...senders.keys()].map((name) => isWaiting(name)))).some(Boolean);

/** Sends what waits on this phone; `repeat` spares what has just failed. What can't be sent waits for the next time. */
export async function sendWaiting(how: keyof Sender = 'flush'): Promise<void> {
  for (const [name, load] of senders) {
    try {
      if (await isWaiting(name)) await (await load())[how]();
    } catch {}
  }
}
