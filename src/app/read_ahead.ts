import { currentHolders } from '../core/account/holders';
import { onboardingStateProvider } from '../core/account/onboarding';
import { readJudgedPatient } from '../core/patient/judged_patient';
import { keptRecordProvider } from '../core/patient/record_overview';
import { isOffline } from '../core/platform/network';
import { loadShellCache } from '../core/platform/service_worker_registration';
import { keptCoverageProvider } from '../features/coverage/cards/my_coverage';

/** Written by the build: the files of each page that must open where there is no network, the most important first. */
const fileList = '/ahead.json';
const quietFor = 1_000;

/** Waits until the pages have asked for nothing for a moment: what somebody waits for goes first. */
async function untilQuiet(): Promise<void> {
  for (let since = Date.now(); Date.now() < since + quietFor; ) {
    await new Promise((resolve) => setTimeout(resolve, quietFor / 2));
    if (currentHolders().isFetching() > 0) since = Date.now();
  }
}

/**
 * Brings what somebody may need who is in a village without a network by tomorrow: her medical card and that of her
 * insurer as they are now, and pages that she has never opened. What is on this phone already isn't fetched again.
 */
export async function readAhead(): Promise<void> {
  await untilQuiet();
  const holders = currentHolders();
  const onboarding = holders.getQueryData(onboardingStateProvider.queryKey);
  if (!onboarding || isOffline()) return;
  if (onboarding.patientId) await readJudgedPatient(holders, onboarding.patientId);
  // A professional's home page doesn't read her own record.
  const record = onboarding.patientId
    ? await holders.ensureQueryData(keptRecordProvider).catch(() => null)
    : null;
  const isInsured = record?.data.insurance.some(({ status }) => status === 'ACTIVE');
  if (isInsured) await holders.prefetchQuery(keptCoverageProvider);
  if (!navigator.serviceWorker?.controller) return;
  const { areOpened, keepOpened } = await loadShellCache();
  const pages = await (await fetch(fileList, { cache: 'no-cache', priority: 'low' })).json();
  for (const files of pages[onboarding.isPatient ? 'patient' : 'professional']) {
    if (await areOpened(files)) continue;
    await untilQuiet();
    await keepOpened(files);
  }
}
