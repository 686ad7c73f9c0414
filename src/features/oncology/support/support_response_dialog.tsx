import { useQueryClient } from '@tanstack/react-query';
import type { SupportAnswer, SupportInboxRow } from '../../../../contract/oncology/support';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { useWording, type Wording } from '../../../core/text/wording';
import { rereadInbox } from './support';

const note = { kind: 'text', name: 'note', lines: 3, most: 1000, asTyped: true } as const;

const messageQuestions = [
  { ...note, label: ['Message au patient', 'Message to the patient'] },
] as const satisfies Questions;

const reasonQuestions = [{ ...note, label: ['Motif *', 'Reason *'] }] as const satisfies Questions;

const titles: Record<SupportAnswer, Wording> = {
  ACCEPTED: ['Accepter la demande', 'Accept the request'],
  DECLINED: ['Refuser la demande', 'Decline the request'],
  CLOSED: ["Terminer l'accompagnement", 'Close the support'],
};

const explain = refusalSentences({
  ALREADY_DECIDED: [
    'Cette demande a changé entre-temps. Fermez cette fenêtre pour voir où elle en est.',
    'This request has changed meanwhile. Close this window to see where it stands.',
  ],
});

interface SupportResponseDialogProps {
  organisationId: string;
  request: SupportInboxRow;
  answer: SupportAnswer;
}

/** What an organisation says to somebody who has asked for help. */
export function SupportResponseDialog({ organisationId, request, answer }: SupportResponseDialogProps) {
  const text = useWording();
  const holders = useQueryClient();
  return (
    <FormDialog
      name={`support ${answer}`}
      about={request.id}
      title={text(titles[answer])}
      saveLabel={text(['Valider', 'Confirm'])}
      questions={answer === 'DECLINED' ? reasonQuestions : messageQuestions}
      explain={explain}
      save={({ note }) =>
        callAppRpc('onco_support_respond', {
          p_id: request.id,
          p_status: answer,
          p_note: note,
          // Also after a failure: a colleague may have answered, or the patient taken it back.
        }).finally(() => void rereadInbox(holders, organisationId))
      }
    >
      <p>
        <strong>{request.contact_name}</strong>
      </p>
    </FormDialog>
  );
}
