import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../core/backend/backend';

/** The insurers, mutuals and care providers for which somebody works. */
export const coverageOrganisationsProvider = queryOptions({
  queryKey: ['my_coverage_orgs'],
  queryFn: async () => (await callAppRpc('my_coverage_orgs')) ?? [],
});
