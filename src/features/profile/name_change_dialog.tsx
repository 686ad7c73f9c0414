import { shortestNote } from '../../../contract/written_texts';
import { callAppRpc } from '../../core/backend/backend';
import { refusalSentences } from '../../core/errors/refusal';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';

const questions = [
  {
    kind: 'note',
    text: [
      'Le nom figure sur vos pièces officielles : la modification est vérifiée puis approuvée par un agent de conformité.',
      'Your name appears on your official documents: the change is checked and approved by a compliance officer.',
    ],
  },
  { kind: 'capitals', name: 'last', label: ['Nom', 'Last name'], required: true },
  { kind: 'capitals', name: 'middle', label: ['Postnom', 'Middle name (postnom)'] },
  { kind: 'names', name: 'first', label: ['Prénom', 'First name'], required: true },
  {
    kind: 'text',
    name: 'reason',
    label: ['Motif de la demande', 'Reason for the request'],
    lines: 2,
    required: true,
    asTyped: true,
    check: (text) =>
      text.trim().length < shortestNote ? ['Expliquez en quelques mots.', 'Explain in a few words.'] : null,
  },
] as const satisfies Questions;

const explain = refusalSentences({
  ALREADY_PENDING: ['Une demande est déjà en cours.', 'A request is already in progress.'],
});

interface NameChangeDialogProps {
  /** As they stand today. */
  names: { last: string; middle: string; first: string };
}

/** Asks for another name, which an agent compares with a document. */
export function NameChangeDialog({ names }: NameChangeDialogProps) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="name_change"
      about={null}
      title={pickLocalized('Modifier mon nom', 'Change my name')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send request')}
      questions={questions}
      start={names}
      explain={explain}
      save={async ({ last, middle, first, reason }) => {
        await callAppRpc('request_name_change', {
          p_last: last,
          p_middle: middle,
          p_first: first,
          p_reason: reason,
        });
        showMessageSnack(
          pickLocalized(
            'Demande envoyée. Vous serez prévenu de la décision.',
            'Request sent. You will be notified of the decision.',
          ),
        );
      }}
    />
  );
}
