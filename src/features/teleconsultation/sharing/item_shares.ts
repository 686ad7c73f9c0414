import { queryOptions } from '@tanstack/react-query';
import type { ItemType } from '../../../../contract/teleconsultation/shares';
import { callAppRpc } from '../../../core/backend/backend';
import { Refusal } from '../../../core/errors/refusal';
import { isRefused } from '../refusable_content';

/** Everything that the patient's side lets single doctors read, or has let them. */
export const itemSharesProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['my_item_shares', patientId],
    queryFn: async () => (await callAppRpc('my_item_shares', { p_patient: patientId })) ?? [],
    staleTime: 0,
  });

/** What holds for sharing from a record; null for everybody but its owner and her representatives. */
export const minorRightsSummaryProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['minor_rights_summary', patientId],
    queryFn: async () => {
      try {
        return await callAppRpc('minor_rights_summary', { p_patient: patientId });
      } catch (failure) {
        if (isRefused(failure)) return null;
        throw failure;
      }
    },
  });

interface WantedShare {
  patientId: string;
  itemType: ItemType;
  itemId: string;
  doctorId: string;
  days: number;
}

/** An answer that doesn't say no is a yes. */
export async function shareItem({ patientId, itemType, itemId, doctorId, days }: WantedShare): Promise<void> {
  const answer = await callAppRpc('share_item', {
    p_patient: patientId,
    p_item_type: itemType,
    p_item: itemId,
    p_grantee: doctorId,
    p_days: days,
  });
  if (answer?.ok === false) throw new Refusal(answer.reason ?? '');
}

export const revokeItemShare = (shareId: string) => callAppRpc('revoke_item_share', { p_share: shareId });
