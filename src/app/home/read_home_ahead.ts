import { currentHolders } from '../../core/account/holders';
import { homeSummaryProvider } from '../../core/account/home_summary';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { generalDoctorStatusProvider } from '../../features/care_team/general_doctor';
import { subscriptionStateProvider } from '../../features/payments/subscription_state';
import { upcomingConsultationsProvider } from '../../features/teleconsultation/upcoming_consultations';
import { platformStatusProvider } from './platform_status';

/**
 * Reads what stands at the top of the home page while the backend is still being asked where the person belongs.
 * Her name, and the cards that only some people have, are then there from the start and push nothing down.
 */
export async function readHomeAhead(): Promise<void> {
  const holders = currentHolders();
  await Promise.all([
    holders.prefetchQuery(homeSummaryProvider),
    holders.prefetchQuery(workspaceAccessProvider),
    holders.prefetchQuery(platformStatusProvider),
    holders.prefetchQuery(generalDoctorStatusProvider),
    holders.prefetchQuery(subscriptionStateProvider),
    holders.prefetchQuery(upcomingConsultationsProvider),
  ]);
}
