import type { QueryClient } from '@tanstack/react-query';
import { isCareProfession } from '../../../contract/account';
import { managedFacilitiesProvider } from '../../core/account/managed_facilities';
import type { OnboardingState } from '../../core/account/onboarding';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import type { WaitingWork, WorkSource } from './work_source';

/** Where whoever comes first does what waits; in a hospital it comes to her by the ward. */
const staffedTypes = ['PHARMACY', 'LABORATORY', 'IMAGING_CENTER', 'AMBULANCE_SERVICE'];

/** Some professionals serve in an organisation or run one as well, and many of these have no account of their own. */
async function organisationsWork(holders: QueryClient): Promise<WorkSource[]> {
  const { organisations } = await holders.ensureQueryData(workspaceAccessProvider);
  if (organisations.length === 0) return [];
  const managed = await holders.ensureQueryData(managedFacilitiesProvider).catch(() => []);
  const staffed = organisations.filter(({ type }) => staffedTypes.includes(type));
  if (managed.length + staffed.length === 0) return [];
  const { managedFacilityWork, staffWork } = await import('./organisation_work');
  return [
    ...staffed.flatMap((organisation) => staffWork(holders, organisation)),
    ...managed.flatMap((facility) => managedFacilityWork(holders, facility)),
  ];
}

async function sourcesOf(
  holders: QueryClient,
  { accountKind, orgId }: Pick<OnboardingState, 'accountKind' | 'orgId'>,
): Promise<WorkSource[]> {
  if (isCareProfession(accountKind)) {
    const { clinicalWork } = await import('./clinical_work');
    const read = [clinicalWork(holders, accountKind), organisationsWork(holders).catch(() => [])];
    return (await Promise.all(read)).flat();
  }
  if (!orgId) return [];
  const { firstStep } = await import('./first_step');
  return [
    ...firstStep(holders, accountKind, orgId),
    ...(accountKind === 'INSURANCE'
      ? (await import('./insurer_work')).insurerWork(holders, orgId)
      : (await import('./organisation_work')).organisationWork(holders, accountKind, orgId)),
  ];
}

/** Whatever can be read of what waits. Only where nothing can is it a failure: then what was known stays. */
export async function readWaitingWork(
  holders: QueryClient,
  account: Pick<OnboardingState, 'accountKind' | 'orgId'>,
): Promise<WaitingWork> {
  const sources = await sourcesOf(holders, account);
  const work: WaitingWork = { lines: [], told: [] };
  const answers = await Promise.allSettled(sources.map(({ read }) => read()));
  answers.forEach((answer, place) => {
    if (answer.status === 'rejected') return;
    work.lines.push(...answer.value.filter(({ count }) => count > 0));
    work.told.push(...(sources[place]?.told ?? []));
  });
  const failure = answers.find(({ status }) => status === 'rejected');
  if (failure?.status === 'rejected' && answers.every(({ status }) => status === 'rejected'))
    throw failure.reason;
  const urgent = work.lines.filter(({ isUrgent }) => isUrgent);
  return { ...work, lines: [...urgent, ...work.lines.filter(({ isUrgent }) => !isUrgent)] };
}
