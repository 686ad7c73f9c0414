import { currentHolders } from '../../../core/account/holders';
import { loadOnboardingState, onboardingStateProvider } from '../../../core/account/onboarding';
import { showMessageSnack } from '../../../core/navigation/snack';
import { pickLocalized } from '../../../core/text/language';
import { identityStatusExplanation } from './identity_explanation';
import { rememberSeenStatus } from './seen_status';

/**
 * Asks where the account stands; false when it stands where it did. Showing what is new closes every open page, so it
 * has to be worth it.
 */
export async function lookForNews(isWanted = () => true): Promise<boolean> {
  const holders = currentHolders();
  const known = holders.getQueryData(onboardingStateProvider.queryKey);
  const now = await loadOnboardingState();
  const isSame =
    now.identityStatus === known?.identityStatus &&
    now.approved === known.approved &&
    now.patientId === known.patientId;
  if (isSame || !isWanted()) return false;
  // With another record or new rights, nothing that was read before can be relied on.
  await holders.invalidateQueries();
  // The page that would say so makes room for the home page.
  if (now.identityStatus === 'verified') {
    showMessageSnack(identityStatusExplanation(pickLocalized, 'verified'));
    void rememberSeenStatus('verified');
  }
  return true;
}
