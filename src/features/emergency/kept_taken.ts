import { queryOptions } from '@tanstack/react-query';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { userIdOrNull } from '../../core/backend/stored_session';
import { readCachedSnapshot } from '../../core/offline/kept_copy';
import { allergiesProvider } from '../../core/patient/known_allergies';

export const copyName = 'taken';

export interface TakenEmergency extends WorklistItem {
  /** With whoever has called for help, once it is clear which one it is. */
  conversationId?: string;
  /** Who that is. */
  requesterName?: string;
  allergies?: { substance: string; reaction: string | null }[];
  /** The ambulance that she has asked for this one. */
  missionId?: string;
}

/** What a responder has taken: the phone may close the page while she is on her way, and the network end there. */
export const takenProvider = queryOptions({
  queryKey: ['taken_emergencies'],
  async queryFn({ client }) {
    const copy = await readCachedSnapshot(copyName, userIdOrNull() ?? '').catch(() => null);
    const items = (copy?.data ?? []) as TakenEmergency[];
    for (const { patientId, allergies } of items) {
      if (!patientId || !allergies) continue;
      client.setQueryData(allergiesProvider(patientId).queryKey, (read) => read ?? allergies);
    }
    return items.map((item) => ({ ...item, createdAt: new Date(item.createdAt) }));
  },
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
});
