import type { QueryClient } from '@tanstack/react-query';
import { isCareProfession } from '../../../contract/account';
import type { NotificationTitleKey } from '../../../contract/connect/notification_title_key';
import { managedFacilitiesProvider } from '../../core/account/managed_facilities';
import type { OnboardingState } from '../../core/account/onboarding';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import type { WaitingLine, WaitingWork } from './waiting_lines';

/** One thing that is asked for, with the notifications that say nothing else. */
export interface WorkSource {
  read: () => Promise<WaitingLine[]>;
  told: readonly NotificationTitleKey[];
}

/** Some professionals run a facility as well, and many facilities have nobody else who looks after them. */
async function managedWork(holders: QueryClient): Promise<WorkSource[]> {
  const { organisations } = await holders.ensureQueryData(workspaceAccessProvider);
  const managed = organisations.length > 0 ? await holders.ensureQueryData(managedFacilitiesProvider) : [];
  if (managed.length === 0) return [];
  const { managedFacilityWork } = await import('./organisation_work');
  return managed.flatMap((facility) => managedFacilityWork(holders, facility));
}

async function sourcesOf(
  holders: QueryClient,
  { accountKind, orgId }: Pick<OnboardingState, 'accountKind' | 'orgId'>,
): Promise<WorkSource[]> {
  if (isCareProfession(accountKind)) {
    const { clinicalWork } = await import('./clinical_work');
    const read = [clinicalWork(holders, accountKind), managedWork(holders).catch(() => [])];
    return (await Promise.all(read)).flat();
  }
  if (!orgId) return [];
  return accountKind === 'INSURANCE'
    ? (await import('./insurer_work')).insurerWork(holders, orgId)
    : (await import('./organisation_work')).organisationWork(holders, accountKind, orgId);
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
