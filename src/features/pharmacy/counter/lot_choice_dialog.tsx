import { useState } from 'react';
import type { OpenedPrescriptionItem } from '../../../../contract/pharmacy/counter';
import { refusalSentences } from '../../../core/errors/refusal';
import { DecimalFormatter } from '../../../core/text/input_formatters';
import { usePickLocalized } from '../../../core/text/language';
import { parseDecimalField } from '../../../core/text/numbers';
import { useFormat } from '../../../core/text/use_format';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { LabelledFact } from '../../../core/ui/facts/labelled_fact';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { RadioRows } from '../../../core/ui/fields/radio_rows';
import { SearchField } from '../../../core/ui/fields/search_field';
import { medicineTitle } from '../registry/medicine_words';
import type { Dispensing } from './dispensing';
import { fewLots, isAsPrescribed, type LotCandidate, lotsInSight } from './lots';
import { useNoAnswerByEnter } from './scanner_typing';

export const explainSale = refusalSentences({
  MORE_THAN_PRESCRIBED: [
    "C'est plus qu'il ne reste à délivrer sur cette ordonnance. Ouvrez-la de nouveau pour voir ce qui reste.",
    'This is more than is left to dispense on this prescription. Open it again to see what is left.',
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

/** From which lot a medicine is taken, and how much of it. It closes with what became of it. */
export function LotChoiceDialog({ item, candidates, dispensing }: LotChoiceDialogProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const left = format.quantity(item.remaining ?? 0);
  const [lotId, setLotId] = useState(() => {
    // Another strength is never handed out because it happened to be the first.
    const [first] = candidates;
    return first && isAsPrescribed(first, item) ? first.lot.id : null;
  });
  const [typed, setTyped] = useState(left);
  const [searched, setSearched] = useState('');
  const chosen = candidates.find(({ lot }) => lot.id === lotId);
  const quantity = parseDecimalField(typed) ?? 0;
  const prescribed = [
    item.strength,
    item.form,
    item.dose_text,
    pickLocalized(`reste à délivrer : ${left}`, `left to dispense: ${left}`),
  ];
  useNoAnswerByEnter();
  return (
    <SavingDialog
      title={item.medication_name}
      saveLabel={pickLocalized('Délivrer', 'Dispense')}
      disabled={!chosen || quantity <= 0}
      explain={explainSale}
      save={() =>
        dispensing.dispense({
          product_id: chosen?.product.id ?? '',
          lot_id: chosen?.lot.id ?? '',
          quantity,
        })
      }
    >
      <LabelledFact
        label={pickLocalized('Prescrit', 'Prescribed')}
        value={prescribed.filter(Boolean).join(' · ')}
      />
      <DecimalInputField
        label={pickLocalized('Quantité', 'Quantity')}
        formatter={DecimalFormatter}
        value={typed}
        onChange={setTyped}
      />
      {candidates.length > fewLots && (
        <SearchField
          label={pickLocalized(
            `Chercher parmi ${candidates.length} lots`,
            `Search ${candidates.length} batches`,
          )}
          value={searched}
          onChange={setSearched}
        />
      )}
      <RadioRows
        label={pickLocalized('Lot à délivrer', 'Batch to dispense')}
        options={lotsInSight(candidates, searched, lotId).map(({ product, lot }) => ({
          value: lot.id,
          label: medicineTitle(product.name, product.strength, product.form),
          description: `Lot ${lot.lot_number} · exp. ${lot.expires_on} · stock ${format.quantity(lot.quantity)}`,
        }))}
        value={lotId}
        onChange={setLotId}
      />
    </SavingDialog>
  );
}
