import { currentHolders } from '../core/account/holders';
import {
  loadOnboardingState,
  type OnboardingState,
  onboardingStateProvider,
} from '../core/account/onboarding';
import { signedInUserId } from '../core/backend/stored_session';
import { unfinishedProfile } from '../core/form/unfinished_form';
import { emergencyRequest } from '../features/emergency/routes';

/** What follows once it is known who has signed in, and what nobody waits for. */
export async function followOnceKnown({ isPatient, patientId }: OnboardingState): Promise<void> {
  // Whoever needs help finds the page without a network too, and at home whether her alert has gone out.
  emergencyRequest.loadAhead();
  void import('./home/running_alert_card').catch(() => {});
  // Whoever has registered has nothing left there: this record was given to him.
  if (isPatient && patientId && (await unfinishedProfile.load(signedInUserId()))) {
    const { goOnInEarlierRecord } = await import('../features/sign_up/registration/earlier_record');
    await goOnInEarlierRecord();
  }
}

/** Whoever is suspended while her application is open would only find empty lists, and refusals without a reason. */
export async function noticeApproval(): Promise<void> {
  const holders = currentHolders();
  const { queryKey } = onboardingStateProvider;
  const known = holders.getQueryData(queryKey);
  if (!known || known.isKept) return;
  const now = await loadOnboardingState().catch(() => null);
  // Whoever has taken over her childhood's record writes into that one from now on.
  const isOther = now?.approved !== known.approved || now.patientId !== known.patientId;
  if (now && isOther) holders.setQueryData(queryKey, now);
}
