import { useState } from 'react';
import type { MedicineAdditionField } from '../../../../contract/pharmacy/registry';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { FormMapProvider, useFormResult } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import { createFormMap } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { useKeptAnswers, useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { SavingFrame } from '../../../core/ui/dialogs/saving_frame';

const catalogueAdditionFields: Record<MedicineAdditionField, Wording> = {
  brand_name: ['Nom commercial', 'Brand name'],
  dci: ['DCI', 'INN'],
  strength: ['Dosage', 'Strength'],
  form: ['Forme pharmaceutique', 'Dosage form'],
  presentation: ['Présentation', 'Pack'],
  manufacturer: ['Fabricant', 'Manufacturer'],
  rdc_amm_number: ['N° AMM (si connu)', 'Licence no. (if known)'],
};

const items: FormItem[] = [
  ...Object.entries(catalogueAdditionFields).map(
    ([name, label]): FormItem => ({ kind: 'text', name, label }),
  ),
  {
    kind: 'text',
    name: 'sources',
    label: ['Sources (notice, document officiel…)', 'Sources (leaflet, official document…)'],
    lines: 2,
  },
  {
    kind: 'note',
    text: [
      "Le produit ne sera ajouté qu'après vérification par l'administration.",
      'The product will only be added after review.',
    ],
  },
];

const readAddition = (answers: JsonMap) =>
  Object.fromEntries(
    Object.keys(catalogueAdditionFields).map((name) => [name, textOf(answers[name]).trim()]),
  ) as Record<MedicineAdditionField, string>;

/** Nobody can look for a product without a name. */
const hasName = (answers: JsonMap): boolean =>
  [answers.brand_name, answers.dci].some((name) => textOf(name).trim().length >= 2);

/** Asks for a product that the registry doesn't have. */
export function CatalogueAdditionDialog({ searched }: { searched: string }) {
  const keptAs = `medicine addition ${searched}`;
  const kept = useKeptAnswers(keptAs);
  return kept && <AdditionForm searched={searched} kept={kept} keptAs={keptAs} />;
}

function AdditionForm({ searched, kept, keptAs }: { searched: string; kept: JsonMap; keptAs: string }) {
  const [form] = useState(() => createFormMap({ brand_name: searched }, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  const pickLocalized = usePickLocalized();

  async function send() {
    const answers = form.values();
    await callAppRpc('medicine_request_add', {
      p: readAddition(answers),
      p_sources: textOf(answers.sources).trim(),
      p_org: null,
    });
    markSaved();
    showMessageSnack(pickLocalized('Demande envoyée.', 'Request sent.'));
  }

  return (
    <FormMapProvider form={form}>
      <AdditionFrame send={send} />
    </FormMapProvider>
  );
}

function AdditionFrame({ send }: { send: () => Promise<void> }) {
  const pickLocalized = usePickLocalized();
  const isNamed = useFormResult(hasName);
  return (
    <SavingFrame
      title={pickLocalized("Demande d'ajout au catalogue", 'Catalogue addition request')}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      disabled={!isNamed}
      save={send}
    >
      <FormItems items={items} />
    </SavingFrame>
  );
}
