import { useState } from 'react';
import type { PositionParams } from '../../../contract/pro_dossier/affiliations';
import type { RefusalCode, Verdict } from '../../../contract/refusal_code';
import type { JsonMap } from '../../core/backend/json_map';
import { toAppError, userErrorWording } from '../../core/errors/app_error';
import { FormMapProvider, useFormResult } from '../../core/form/form_field';
import type { FormItem } from '../../core/form/form_item';
import { FormItems } from '../../core/form/form_items';
import { createFormMap } from '../../core/form/form_map';
import { usePage } from '../../core/navigation/page_context';
import { usePickLocalized } from '../../core/text/language';
import { useWording, type Wording } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { Form } from '../../core/ui/fields/form';
import { trimmedOrNull } from '../application/filing/sent_values';

const refusals = new Map<RefusalCode, Wording>([
  [
    'PROFESSIONAL_NOT_FOUND',
    [
      'Aucun professionnel validé avec ce numéro et cette profession.',
      'No approved professional with this number and profession.',
    ],
  ],
  [
    'AMBIGUOUS_NUMBER',
    [
      'Plusieurs professionnels ont ce numéro : contactez le support.',
      'Several professionals share this number: contact support.',
    ],
  ],
  ['ALREADY_LINKED', ['Déjà rattaché (ou demande en cours).', 'Already linked (or request pending).']],
  ['APPLICATION_NOT_STARTED', ["Enregistrez d'abord votre dossier.", 'Save your file first.']],
]);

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
  const page = usePage();
  const text = useWording();
  const [form] = useState(() => createFormMap(initial));
  const [busy, setBusy] = useState(false);
  const [refusal, setRefusal] = useState<Wording | null>(null);

  async function send() {
    setBusy(true);
    setRefusal(null);
    try {
      const values = form.values();
      const verdict = await declare(values, {
        p_service: trimmedOrNull(values.service),
        p_function: trimmedOrNull(values.function),
      });
      if (verdict.ok) page.close(true);
      else setRefusal(refusals.get(verdict.reason) ?? userErrorWording('generic'));
    } catch (failure) {
      setRefusal(userErrorWording(toAppError(failure).kind));
    } finally {
      setBusy(false);
    }
  }

  return (
    <DialogFrame title={title}>
      <FormMapProvider form={form}>
        <Form leadsOn onSubmit={send}>
          <FormItems items={[...items, ...positionItems]} />
          {refusal && <ErrorBanner message={text(refusal)} />}
          <SendButton needs={needs} busy={busy} />
        </Form>
      </FormMapProvider>
    </DialogFrame>
  );
}

const positionItems: FormItem[] = [
  { kind: 'text', name: 'service', label: ['Service', 'Department'] },
  { kind: 'text', name: 'function', label: ['Fonction', 'Position'] },
];

function SendButton({ needs, busy }: Pick<DeclarationSheetProps, 'needs'> & { busy: boolean }) {
  const pickLocalized = usePickLocalized();
  const isReady = useFormResult((values) => !needs || Boolean(values[needs]));
  return (
    <PrimaryButton
      type="submit"
      label={pickLocalized('Envoyer la demande', 'Send request')}
      busy={busy}
      disabled={!isReady}
    />
  );
}
