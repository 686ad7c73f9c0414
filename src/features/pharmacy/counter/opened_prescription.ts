import { queryOptions } from '@tanstack/react-query';
import type { OpenedPrescription } from '../../../../contract/pharmacy/counter';
import { callAppRpc } from '../../../core/backend/backend';

export async function openPrescription(organisationId: string, token: string): Promise<OpenedPrescription> {
  const opened = await callAppRpc('pharmacy_open_prescription', { p_token: token, p_org: organisationId });
  if (!opened) throw new Error('The backend has opened no prescription');
  return opened;
}

/** One opening of a prescription. Each is a read of its own, and only what the last one has found is shown. */
export interface Opening {
  token: string;
  number: number;
  /** What the patient doesn't take now: one tap too many mustn't sell it as well. */
  leftOut?: readonly string[];
}

export const openedPrescriptionProvider = (organisationId: string, { token, number }: Opening) =>
  queryOptions({
    queryKey: ['pharmacy_open_prescription', organisationId, token, number],
    queryFn: () => openPrescription(organisationId, token),
    staleTime: Number.POSITIVE_INFINITY,
  });
