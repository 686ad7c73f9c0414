import { useMutation, useQueryClient } from '@tanstack/react-query';
import { failureSentence } from '../../core/errors/refusal';
import { usePage } from '../../core/navigation/page_context';
import { pageStack } from '../../core/navigation/page_stack';
import { pickLocalized } from '../../core/text/language';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { type AiHelpSubject, aiHelpRefusalText, aiHelpResultProvider, requestAiAssistance } from './ai_help';
import { enableAiAssistant } from './assistant';

/** Asks whether the AI may see anything; true once the backend knows it. */
const allowAi = (patientId: string): Promise<boolean> =>
  confirmAction({
    title: pickLocalized("Autoriser l'aide de l'IA ?", 'Allow AI help?'),
    text: pickLocalized(
      "Seules les données de cette fonction sont envoyées, sans votre nom ni vos numéros. L'IA explique et oriente, elle ne remplace pas votre médecin. Vous pouvez retirer cet accord à tout moment dans l'Assistant.",
      'Only the data of this feature is sent, without your name or numbers. The AI explains and guides; it does not replace your doctor. You can withdraw this consent at any time in the Assistant.',
    ),
    confirmLabel: pickLocalized('Autoriser', 'Allow'),
    act: () => enableAiAssistant(patientId),
  });

/** Asks for a new analysis, and first for the consent where it is missing. */
export function useAiHelpRequest(subject: AiHelpSubject, onAsked: () => void) {
  const page = usePage();
  const holders = useQueryClient();
  const provider = aiHelpResultProvider(subject);
  const isOpen = () => pageStack.getState().pages.includes(page);
  const request = useMutation({
    async mutationFn(patientId: string) {
      let { status, reason } = await requestAiAssistance(patientId, subject);
      if (status === 'REFUSED' && reason === 'AI_SELF_USE_NOT_ENABLED') {
        if (!isOpen() || !(await allowAi(patientId))) return null;
        ({ status, reason } = await requestAiAssistance(patientId, subject));
      }
      if (status === 'REFUSED') return aiHelpRefusalText(reason);
      // It is being prepared, also when the first read fails.
      holders.setQueryData(provider.queryKey, { status, output: null });
      return null;
    },
    // Also after a failure: only the answer may have been lost.
    onSettled() {
      onAsked();
      return holders.invalidateQueries(provider);
    },
  });
  return {
    isBusy: request.isPending,
    notice: request.error ? failureSentence(request.error) : (request.data ?? null),
    requestAiHelp: () => subject.patientId && request.mutate(subject.patientId),
  };
}
