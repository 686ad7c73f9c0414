import { queryOptions } from '@tanstack/react-query';
import type { FacilityRow } from '../../../contract/reference';
import { callAppRpc, readBackendClient } from '../backend/backend';
import { getPublicServiceApi } from '../backend/service_api';

const mostRows = 20;

/** The registered health facilities that a text names; who has no account yet asks the operator instead. */
export async function searchFacilities(text: string): Promise<FacilityRow[]> {
  const { accessToken } = await readBackendClient();
  const found = (await accessToken())
    ? await callAppRpc('facility_search', { p_q: text, p_limit: mostRows })
    : await getPublicServiceApi(`/reference/facilities?q=${encodeURIComponent(text)}`);
  return found ?? [];
}

export const facilitySearchProvider = (text: string) =>
  queryOptions({ queryKey: ['facility_search', text], queryFn: () => searchFacilities(text) });
