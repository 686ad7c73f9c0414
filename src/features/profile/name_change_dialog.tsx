import { useState } from 'react';
import { callAppRpc } from '../../core/backend/backend';
import { refusalSentences } from '../../core/errors/refusal';
import { FormMapProvider } from '../../core/form/form_field';
import type { FormItem } from '../../core/form/form_item';
import { FormItems } from '../../core/form/form_items';
import { createFormMap } from '../../core/form/form_map';
import { checkForm } from '../../core/form/form_problems';
import { textOf } from '../../core/form/text_answer';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { normaliseFamilyName, normaliseGivenNames } from '../../core/text/names';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';

const shortestReason = 3;

const items: FormItem[] = [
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
    check: (text) =>
      text.trim().length < shortestReason ? ['Expliquez en quelques mots.', 'Explain in a few words.'] : null,
  },
];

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
  const [form] = useState(() => createFormMap(names));
  return (
    <SavingDialog
      title={pickLocalized('Modifier mon nom', 'Change my name')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send request')}
      check={() => checkForm(form, items)}
      explain={explain}
      save={async () => {
        const { last, middle, first, reason } = form.values();
        await callAppRpc('request_name_change', {
          p_last: normaliseFamilyName(textOf(last)),
          p_middle: normaliseFamilyName(textOf(middle)),
          p_first: normaliseGivenNames(textOf(first)),
          p_reason: textOf(reason),
        });
        showMessageSnack(
          pickLocalized(
            'Demande envoyée. Vous serez prévenu de la décision.',
            'Request sent. You will be notified of the decision.',
          ),
        );
      }}
    >
      <FormMapProvider form={form}>
        <FormItems items={items} />
      </FormMapProvider>
    </SavingDialog>
  );
}
