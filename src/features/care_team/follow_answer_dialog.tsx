import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { callAppRpc } from '../../core/backend/backend';
import { refusalSentences } from '../../core/errors/refusal';
import { usePickLocalized } from '../../core/text/language';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';
import { TextField } from '../../core/ui/fields/text_field';
import { incomingFollowRequestsProvider } from './follow_requests';

const shortestReason = 3;

const explainAnswer = refusalSentences({
  ALREADY_DECIDED: [
    "Cette demande n'attend plus de réponse. Fermez cette fenêtre pour voir où elle en est.",
    'This request no longer awaits an answer. Close this window to see where it stands.',
  ],
});

interface FollowAnswerDialogProps {
  requestId: string;
  patient: string;
  isAccepted: boolean;
}

/** What the doctor says to a patient who asks to be followed. */
export function FollowAnswerDialog({ requestId, patient, isAccepted }: FollowAnswerDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [text, setText] = useState('');
  const reason = text.trim();
  return (
    <SavingDialog
      title={
        isAccepted
          ? pickLocalized('Accepter la demande', 'Accept the request')
          : pickLocalized('Refuser la demande', 'Decline the request')
      }
      saveLabel={isAccepted ? pickLocalized('Accepter', 'Accept') : pickLocalized('Refuser', 'Decline')}
      disabled={!isAccepted && reason.length < shortestReason}
      explain={explainAnswer}
      save={async () => {
        try {
          await callAppRpc('respond_doctor_follow', {
            p_request: requestId,
            p_accept: isAccepted,
            p_reason: reason || null,
          });
        } finally {
          // Also after a failure: the patient may have taken the request back.
          void holders.invalidateQueries(incomingFollowRequestsProvider);
        }
      }}
    >
      <p>
        <strong>{patient}</strong>
      </p>
      {isAccepted ? (
        <TextField
          label={pickLocalized('Message au patient (facultatif)', 'Message to the patient (optional)')}
          hint={pickLocalized(
            'ex. Je vous verrai pour une première consultation',
            'e.g. I will see you for a first consultation',
          )}
          multiline
          maxLength={500}
          value={text}
          onChange={setText}
        />
      ) : (
        <TextField
          label={pickLocalized('Motif (obligatoire)', 'Reason (required)')}
          hint={pickLocalized(
            'ex. hors de ma spécialité, agenda complet…',
            'e.g. outside my specialty, full agenda…',
          )}
          multiline
          maxLength={500}
          value={text}
          onChange={setText}
        />
      )}
    </SavingDialog>
  );
}
