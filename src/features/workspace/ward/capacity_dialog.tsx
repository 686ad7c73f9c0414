import { useState } from 'react';
import { refusalSentences } from '../../../core/errors/refusal';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { DigitsFormatter } from '../../../core/text/input_formatters';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { TextField } from '../../../core/ui/fields/text_field';
import { reportDepartmentCapacity } from './ward_board';

export const openCapacityForm = (departmentId: string): void =>
  void pushView(<CapacityDialog departmentId={departmentId} />, 'dialog');

const explainCapacity = refusalSentences({
  VALUE_OUT_OF_PLAUSIBLE_RANGE: [
    'Il ne peut pas y avoir plus de lits libres que de lits au total.',
    'There cannot be more free beds than beds in total.',
  ],
});

/** How many beds the department has, and how many are free now. */
function CapacityDialog({ departmentId }: { departmentId: string }) {
  const pickLocalized = usePickLocalized();
  const [total, setTotal] = useState('');
  const [available, setAvailable] = useState('');
  const number = { inputMode: 'numeric', maxLength: 5, formatter: DigitsFormatter } as const;
  return (
    <SavingDialog
      title={pickLocalized('Déclarer la capacité', 'Report capacity')}
      saveLabel={pickLocalized('Envoyer', 'Submit')}
      disabled={total === '' || available === ''}
      explain={explainCapacity}
      save={async () => {
        await reportDepartmentCapacity(departmentId, Number(total), Number(available));
        showMessageSnack(pickLocalized('Capacité enregistrée (datée).', 'Capacity saved (dated).'));
      }}
    >
      <TextField
        {...number}
        label={pickLocalized('Lits au total', 'Total beds')}
        value={total}
        onChange={setTotal}
      />
      <TextField
        {...number}
        label={pickLocalized('Lits libres', 'Free beds')}
        value={available}
        onChange={setAvailable}
      />
    </SavingDialog>
  );
}
