import { queryOptions } from '@tanstack/react-query';
import type { RepresentedPatient } from '../../../contract/family';
import { callAppRpc } from '../backend/backend';

/** The children and others for whom the signed-in person may act, or has asked to. */
export const representedPatientsProvider = queryOptions({
  queryKey: ['my_represented_patients'],
  queryFn: async () => (await callAppRpc('my_represented_patients')) ?? [],
});

export const displayName = ({ full_name }: RepresentedPatient): string => full_name ?? '—';
