import { queryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import { onboardingStateProvider } from '../../core/account/onboarding';
import { callAppRpc } from '../../core/backend/backend';
import { consultationErrorMessage } from '../../core/errors/consultation_error';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { showBackendErrorSnack } from '../../core/ui/dialogs/backend_error_snack';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';

/** Everything that lets others see a record; without a patient it is the signed-in person's own. */
export const privacyCentreProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['my_privacy_center', patientId],
    queryFn: () => callAppRpc('my_privacy_center', { p_patient: patientId }),
    staleTime: 0,
  });

const longestHistory = 300;

export const privacyHistoryProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['my_privacy_history', patientId],
    queryFn: async () =>
      (await callAppRpc('my_privacy_history', { p_patient: patientId, p_limit: longestHistory })) ?? [],
    staleTime: 0,
  });

export const accessRightsProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['my_access_rights', patientId],
    queryFn: () => callAppRpc('my_access_rights', { p_patient: patientId }),
    staleTime: 0,
  });

export interface PrivacyAction {
  /** What is asked first, and whom or what it is about. */
  question?: { about: string; text: string; note?: string };
  act: () => Promise<unknown>;
}

/** Withdraws something or switches it, once the person has confirmed what needs it. */
export function usePrivacyAction() {
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  return useMutation({
    async mutationFn({ question, act }: PrivacyAction) {
      if (!question) await act();
      else {
        const isDone = await confirmAction({
          title: question.about,
          text: question.text,
          note: question.note,
          confirmLabel: pickLocalized('Confirmer', 'Confirm'),
          hasEvenAnswers: true,
          explain: consultationErrorMessage,
          act,
        });
        if (!isDone) return;
      }
      showMessageSnack(pickLocalized("C'est fait.", 'Done.'));
      // Whatever other pages hold may rest on what has just been withdrawn, only the place of the account doesn't.
      const [place] = onboardingStateProvider.queryKey;
      await holders.invalidateQueries({ predicate: ({ queryKey }) => queryKey[0] !== place });
    },
    onError: showBackendErrorSnack,
  });
}
