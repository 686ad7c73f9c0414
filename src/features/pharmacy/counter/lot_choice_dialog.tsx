import type { OpenedPrescriptionItem } from '../../../../contract/pharmacy/counter';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { LabelledFact } from '../../../core/ui/facts/labelled_fact';
import { RadioRows } from '../../../core/ui/fields/radio_rows';
import { useNoAnswerByEnter } from '../../../core/ui/fields/scanner_typing';
import type { Dispensing } from './dispensing';
import { isAsPrescribed, type LotCandidate } from './lots';

export const explainSale = refusalSentences({
  MORE_THAN_PRESCRIBED: [
    "C'est plus qu'il ne reste à délivrer sur cette ordonnance. Ouvrez-la de nouveau pour voir ce qui reste.",
    'This is more than is left to dispense on this prescription. Open it again to see what is left.',
  ],
  FORBIDDEN: [
    'Cette ordonnance ne peut plus être délivrée. La page de la pharmacie dit pourquoi.',
    'This prescription can no longer be dispensed. The pharmacy page says why.',
  ],
  INSUFFICIENT_STOCK: [
    "Ce lot n'en contient plus assez. Choisissez un autre lot ou une quantité plus petite.",
    'This batch no longer holds enough. Choose another batch or a smaller quantity.',
  ],
});

interface LotChoiceDialogProps {
  item: OpenedPrescriptionItem;
  candidates: readonly LotCandidate[];
  dispensing: Dispensing;
}

const questionsAbout = (item: OpenedPrescriptionItem, candidates: readonly LotCandidate[]) =>
  [
    {
      kind: 'own',
      name: 'lot',
      read: textOf,
      view: <LotField item={item} candidates={candidates} />,
    },
    { kind: 'decimal', name: 'quantity', label: ['Quantité', 'Quantity'], required: true },
    {
      kind: 'note',
      text: [
        'En comprimés, gélules ou flacons, pas en boîtes.',
        'In tablets, capsules or bottles, not in boxes.',
      ],
    },
  ] as const satisfies Questions;

/** From which lot a medicine is taken, and how much of it. It closes with what became of it. */
export function LotChoiceDialog({ item, candidates, dispensing }: LotChoiceDialogProps) {
  const pickLocalized = usePickLocalized();
  const remaining = item.remaining ?? 0;
  const prescribed = [
    item.strength,
    item.form,
    item.dose_text,
    pickLocalized(`reste à délivrer : ${remaining}`, `left to dispense: ${remaining}`),
  ];
  // Another strength is never handed out because it happened to stand there first.
  const first = candidates.find((candidate) => isAsPrescribed(candidate, item));
  const find = (id: string) => candidates.find(({ lot }) => lot.id === id);
  useNoAnswerByEnter();
  return (
    <FormDialog
      name="lot"
      // What was typed before a sale isn't proposed for the next one, even when the answer to it was lost.
      about={`${item.item_id} ${remaining}`}
      title={item.medication_name}
      saveLabel={pickLocalized('Délivrer', 'Dispense')}
      questions={questionsAbout(item, candidates)}
      start={{ quantity: remaining, lot: first?.lot.id ?? '' }}
      isReady={({ lot, quantity }) => find(lot) !== undefined && quantity > 0}
      explain={explainSale}
      save={({ lot, quantity }) =>
        dispensing.dispense({
          product_id: find(lot)?.product.id ?? '',
          lot_id: lot,
          quantity,
        })
      }
    >
      <LabelledFact
        label={pickLocalized('Prescrit', 'Prescribed')}
        value={prescribed.filter(Boolean).join(' · ')}
      />
    </FormDialog>
  );
}

function LotField({ item, candidates }: Pick<LotChoiceDialogProps, 'item' | 'candidates'>) {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('lot');
  return (
    <RadioRows
      label={pickLocalized('Lot à délivrer', 'Batch to dispense')}
      options={candidates.map((candidate) => {
        const { product, lot } = candidate;
        const other =
          !isAsPrescribed(candidate, item) &&
          pickLocalized('AUTRE DOSAGE OU FORME', 'ANOTHER STRENGTH OR FORM');
        return {
          value: lot.id,
          label: [product.name, product.strength].filter(Boolean).join(' '),
          description: [
            `Lot ${lot.lot_number} · exp. ${lot.expires_on} · stock ${lot.quantity}`,
            other && [other, product.form].filter(Boolean).join(' : '),
          ]
            .filter(Boolean)
            .join('\n'),
        };
      })}
      value={textOf(value)}
      onChange={change}
    />
  );
}
