import { useQueryClient } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { inboxProvider } from '../inbox/inbox';
import { caseConferencesProvider } from './conferences';

const questions = [
  {
    kind: 'text',
    name: 'conclusion',
    label: ['Conclusion (facultatif)', 'Conclusion (optional)'],
    lines: 4,
  },
] as const satisfies Questions;

/** Ends a conference, with what has come out of it. */
export function CloseConferenceDialog({ conversationId }: { conversationId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="conference conclusion"
      about={conversationId}
      title={pickLocalized('Clôturer la concertation', 'Close the conference')}
      saveLabel={pickLocalized('Continuer', 'Continue')}
      questions={questions}
      save={async ({ conclusion }) => {
        await callAppRpc('close_case_conference', { p_conv: conversationId, p_summary: conclusion });
        void holders.invalidateQueries(caseConferencesProvider);
        void holders.invalidateQueries(inboxProvider);
      }}
    />
  );
}
