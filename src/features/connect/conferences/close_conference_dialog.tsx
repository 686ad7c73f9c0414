import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { callAppRpc } from '../../../core/backend/backend';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { TextField } from '../../../core/ui/fields/text_field';
import { inboxProvider } from '../inbox/inbox';
import { caseConferencesProvider } from './conferences';

/** Ends a conference, with what has come out of it. */
export function CloseConferenceDialog({ conversationId }: { conversationId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [conclusion, setConclusion] = useState('');

  async function closeCaseConference() {
    await callAppRpc('close_case_conference', { p_conv: conversationId, p_summary: conclusion.trim() });
    void holders.invalidateQueries(caseConferencesProvider);
    void holders.invalidateQueries(inboxProvider);
  }

  return (
    <SavingDialog
      title={pickLocalized('Clôturer la concertation', 'Close the conference')}
      saveLabel={pickLocalized('Continuer', 'Continue')}
      save={closeCaseConference}
    >
      <TextField
        label={pickLocalized('Conclusion (facultatif)', 'Conclusion (optional)')}
        multiline
        rows={4}
        value={conclusion}
        onChange={setConclusion}
      />
    </SavingDialog>
  );
}
