import { homeSummaryProvider } from '../../core/account/home_summary';
import { currentHolders } from '../../core/state/holders';
import { generalDoctorStatusProvider } from '../../features/consultations/general_doctor';
import { upcomingConsultationsProvider } from '../../features/consultations/upcoming_consultations';
import { subscriptionStateProvider } from '../../features/coverage/subscription_state';
import { platformStatusProvider } from './platform_status';

/**
 * Reads what stands at the top of the home page while the backend is still being asked where the person belongs.
 * Her name, and the cards that only some people have, are then there from the start and push nothing down.
 */
export async function readHomeAhead(): Promise<void> {
  const holders = currentHolders();
  await Promise.all([
    holders.prefetchQuery(homeSummaryProvider),
    holders.prefetchQuery(platformStatusProvider),
    holders.prefetchQuery(generalDoctorStatusProvider),
    holders.prefetchQuery(subscriptionStateProvider),
    holders.prefetchQuery(upcomingConsultationsProvider),
  ]);
}
