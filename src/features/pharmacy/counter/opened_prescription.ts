import { queryOptions } from '@tanstack/react-query';
import type { OpenedPrescription, OpenedPrescriptionItem } from '../../../../contract/pharmacy/counter';
import { callAppRpc } from '../../../core/backend/backend';
import type { Opening } from '../../../core/form/opened_by_code';

export async function openPrescriptionByToken(
  organisationId: string,
  token: string,
): Promise<OpenedPrescription> {
  const opened = await callAppRpc('pharmacy_open_prescription', { p_token: token, p_org: organisationId });
  if (!opened) throw new Error('The backend has opened no prescription');
  return opened;
}

export const isLeft = ({ remaining }: OpenedPrescriptionItem): boolean => (remaining ?? 0) > 0;

export const openedPrescriptionProvider = (organisationId: string, { token, number }: Opening) =>
  queryOptions({
    queryKey: ['pharmacy_open_prescription', organisationId, token, number],
    queryFn: () => openPrescriptionByToken(organisationId, token),
    staleTime: Number.POSITIVE_INFINITY,
  });
