import { useQueryClient } from '@tanstack/react-query';
import { shortestNote } from '../../../contract/written_texts';
import { authorisedPatientsProvider } from '../../core/account/authorised_patients';
import { callAppRpc } from '../../core/backend/backend';
import { refusalSentences } from '../../core/errors/refusal';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { usePickLocalized } from '../../core/text/language';
import { incomingFollowRequestsProvider } from './follow_requests';

const explainAnswer = refusalSentences({
  ALREADY_DECIDED: [
    "Cette demande n'attend plus de réponse. Fermez cette fenêtre pour voir où elle en est.",
    'This request no longer awaits an answer. Close this window to see where it stands.',
  ],
});

const reason = { kind: 'text', name: 'reason', lines: 3, most: 500 } as const;

const messageQuestions = [
  {
    ...reason,
    label: ['Message au patient (facultatif)', 'Message to the patient (optional)'],
    hint: [
      'ex. Je vous verrai pour une première consultation',
      'e.g. I will see you for a first consultation',
    ],
  },
] as const satisfies Questions;

const refusalQuestions = [
  {
    ...reason,
    label: ['Motif (obligatoire)', 'Reason (required)'],
    hint: ['ex. hors de ma spécialité, agenda complet…', 'e.g. outside my specialty, full agenda…'],
  },
] as const satisfies Questions;

interface FollowAnswerDialogProps {
  requestId: string;
  patient: string;
  isAccepted: boolean;
}

/** What the doctor says to a patient who asks to be followed. */
export function FollowAnswerDialog({ requestId, patient, isAccepted }: FollowAnswerDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name={isAccepted ? 'accepted follow' : 'refused follow'}
      about={requestId}
      title={
        isAccepted
          ? pickLocalized('Accepter la demande', 'Accept the request')
          : pickLocalized('Refuser la demande', 'Decline the request')
      }
      saveLabel={isAccepted ? pickLocalized('Accepter', 'Accept') : pickLocalized('Refuser', 'Decline')}
      questions={isAccepted ? messageQuestions : refusalQuestions}
      isReady={({ reason }) => isAccepted || reason.length >= shortestNote}
      explain={explainAnswer}
      save={({ reason }) =>
        callAppRpc('respond_doctor_follow', {
          p_request: requestId,
          p_accept: isAccepted,
          p_reason: reason || null,
          // Also after a failure: the patient may have taken the request back.
        }).finally(() => {
          void holders.invalidateQueries(incomingFollowRequestsProvider);
          // She may be talking with the patient, whose record is open to her from now on.
          void holders.invalidateQueries(authorisedPatientsProvider);
          void holders.invalidateQueries({ queryKey: ['allergies'] });
        })
      }
    >
      <p>
        <strong>{patient}</strong>
      </p>
    </FormDialog>
  );
}
