import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { serverNow } from '../../../core/state/server_clock';

const thirtyDays = 30 * 24 * 3_600_000;

export function lastThirtyDays(): { p_from: string; p_to: string } {
  const now = serverNow().getTime();
  return { p_from: new Date(now - thirtyDays).toISOString(), p_to: new Date(now).toISOString() };
}

/** How often somebody has measured something of late, and what came out. */
export const measurementSummaryProvider = (patientId: string, type: string) =>
  queryOptions({
    queryKey: ['measurement_summary', patientId, type],
    queryFn: () =>
      callAppRpc('measurement_summary', { p_patient: patientId, p_type: type, ...lastThirtyDays() }),
  });

/** How well somebody has kept to each treatment of late. */
export const adherenceSummaryProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['adherence_summary', patientId],
    queryFn: async () =>
      (await callAppRpc('adherence_summary', { p_patient: patientId, ...lastThirtyDays() })).plans,
  });
