import { queryOptions } from '@tanstack/react-query';
import type { ManagedFacilityRow } from '../../../contract/facility/facilities';
import { callAppRpc } from '../backend/backend';
import { mustHold } from '../backend/json_map';

/** The facilities that the signed-in person owns or manages. */
export const managedFacilitiesProvider = queryOptions({
  queryKey: ['my_managed_facilities'],
  queryFn: async (): Promise<ManagedFacilityRow[]> =>
    mustHold((await callAppRpc('my_managed_facilities')) ?? [], { id: 'string', name: 'string' }),
});
