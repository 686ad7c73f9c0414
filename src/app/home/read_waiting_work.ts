import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { isCareProfession } from '../../../contract/account';
import { managedFacilitiesProvider } from '../../core/account/managed_facilities';
import type { OnboardingState } from '../../core/account/onboarding';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { isNetworkFailure } from '../../core/offline/kept_copy';
import { withTimeLimit } from '../../core/platform/time_limit';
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

/** The urgent ones first. */
function linesIn(answers: WaitingWork['answers']): WaitingWork['lines'] {
  const lines = answers.flatMap((answer) => answer ?? []).filter(({ count }) => count > 0);
  return [...lines.filter(({ isUrgent }) => isUrgent), ...lines.filter(({ isUrgent }) => !isUrgent)];
}

/** In milliseconds, from the first answer on. One that hangs mustn't hold back an emergency. */
const longestWait = 5_000;

let readings = 0;

/**
 * Whatever can be read of what waits. Where the network gives no answer, what was known stays, and what comes late is
 * added under the same key. Only where nothing at all can be read it is a failure.
 */
export async function readWaitingWork(
  holders: QueryClient,
  account: Pick<OnboardingState, 'accountKind' | 'orgId'>,
  queryKey: QueryKey,
): Promise<WaitingWork> {
  const reading = ++readings;
  const sources = await sourcesOf(holders, account);
  const before = holders.getQueryData<WaitingWork>(queryKey)?.answers ?? [];
  const answers = sources.map((_, place) => (before.length === sources.length && before[place]) || null);
  /** Beside what was known before, news may tell of something newer. */
  const told: WaitingWork['told'] = [];
  const soFar = (): WaitingWork => ({ lines: linesIn(answers), told: [...told], answers: [...answers] });
  let missing = sources.length;
  const reads = sources.map(async ({ read, told: sayTheSame }, place) => {
    try {
      answers[place] = await read();
      told.push(...sayTheSame);
    } catch (failure) {
      if (!isNetworkFailure(failure)) answers[place] = null;
      throw failure;
    } finally {
      missing -= 1;
    }
  });
  const all = Promise.allSettled(reads);
  await Promise.any(reads).catch(({ errors }: AggregateError) => {
    if (errors.length > 0) throw errors[0];
  });
  await withTimeLimit(all, longestWait).catch(() => {});
  if (missing > 0) {
    void all.then(() => {
      if (reading === readings) holders.setQueryData(queryKey, soFar());
    });
  }
  return soFar();
}
