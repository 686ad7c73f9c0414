import { useState } from 'react';
import { useStore } from 'zustand';
import type { PositionParams } from '../../../../contract/dossier/affiliations';
import type { Verdict } from '../../../../contract/refusal_code';
import type { JsonMap } from '../../../core/backend/json_map';
import { mustBeOk, refusalSentences } from '../../../core/errors/refusal';
import { FormMapProvider } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import { createFormMap } from '../../../core/form/form_map';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { trimmedOrNull } from '../filing/sent_values';

const refusals = refusalSentences({
  PROFESSIONAL_NOT_FOUND: [
    'Aucun professionnel validé avec ce numéro et cette profession.',
    'No approved professional with this number and profession.',
  ],
  AMBIGUOUS_NUMBER: [
    'Plusieurs professionnels ont ce numéro : contactez le support.',
    'Several professionals share this number: contact support.',
  ],
  ALREADY_LINKED: ['Déjà rattaché (ou demande en cours).', 'Already linked (or request pending).'],
  APPLICATION_NOT_STARTED: ["Enregistrez d'abord votre dossier.", 'Save your file first.'],
});

const positionItems: FormItem[] = [
  { kind: 'text', name: 'service', label: ['Service', 'Department'] },
  { kind: 'text', name: 'function', label: ['Fonction', 'Position'] },
];

interface DeclarationSheetProps {
  title: string;
  /** What is asked beside the position. */
  items: readonly FormItem[];
  initial?: JsonMap;
  /** An answer without which nothing can be sent. */
  needs?: string;
  declare: (values: JsonMap, position: PositionParams) => Promise<Verdict>;
}

/** Tells the other side that somebody works somewhere; closes with true once it has been asked to confirm. */
export function DeclarationSheet({ title, items, initial, needs, declare }: DeclarationSheetProps) {
  const pickLocalized = usePickLocalized();
  const [form] = useState(() => createFormMap(initial));
  const isReady = useStore(form.state, ({ values }) => !needs || Boolean(values[needs]));
  return (
    <SavingDialog
      title={title}
      saveLabel={pickLocalized('Envoyer la demande', 'Send request')}
      disabled={!isReady}
      explain={refusals}
      save={async () => {
        const values = form.values();
        const position = {
          p_service: trimmedOrNull(values.service),
          p_function: trimmedOrNull(values.function),
        };
        mustBeOk(await declare(values, position));
      }}
    >
      <FormMapProvider form={form}>
        <FormItems items={[...items, ...positionItems]} />
      </FormMapProvider>
    </SavingDialog>
  );
}
