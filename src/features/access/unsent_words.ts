import { isWaiting } from '../../core/offline/waiting';
import type { LostOutboxName, OutboxName } from '../../core/platform/kept_names';
import type { Wording } from '../../core/text/wording';

const readings: Wording = ['mesures', 'readings'];
const sideEffects: Wording = ["déclarations d'effets indésirables", 'side effect reports'];

/** What waits there has reached nobody yet, and goes with a sign-out. */
export const lostOutboxes = {
  'tuvela.connect_outbox.v1': ['messages', 'messages'],
  'tuvela.picture_outbox.v1': ['images', 'pictures'],
  'tuvela.photo_outbox.v1': ['photos', 'photos'],
  'tuvela.measurement_outbox.v1': readings,
  'tuvela.side_effect_outbox.v1': sideEffects,
  'tuvela.adverse_event_outbox.v1': sideEffects,
  'tuvela.dose_outbox.v1': ['prises de médicament', 'doses'],
} as const satisfies Record<LostOutboxName, Wording>;

/** What somebody finds again who signs in here anew. */
export const allOutboxes = {
  ...lostOutboxes,
  'tuvela.smart_session_outbox.v1': readings,
  'tuvela.bedside_outbox.v1': ['constantes de patients', "patients' vital signs"],
} as const satisfies Record<OutboxName, Wording>;

/** What of hers waits in them, each kind once. */
export async function readUnsent(
  outboxes: Partial<Record<OutboxName, Wording>>,
  userId: string,
): Promise<Wording[]> {
  const held = Object.entries(outboxes).map(
    async ([name, word]) => (await isWaiting(name as OutboxName, userId)) && word,
  );
  return [...new Set((await Promise.all(held)).filter((word) => word !== false))];
}
