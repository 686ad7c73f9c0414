import { queryOptions } from '@tanstack/react-query';
import type { CoverageOrganisation } from '../../../contract/coverage/console';
import { callAppRpc } from '../../core/backend/backend';

const loadCoverageOrganisations = async () => (await callAppRpc('my_coverage_orgs')) ?? [];

/** The insurers, mutuals and care providers for which somebody works. */
export const coverageOrganisationsProvider = queryOptions({
  queryKey: ['my_coverage_orgs'],
  queryFn: loadCoverageOrganisations,
});

/** Otherwise it provides care. */
export const isInsurerOrganisation = (organisation: CoverageOrganisation | undefined): boolean =>
  organisation?.kind === 'INSURER';
