import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { reportDepartmentCapacity } from './ward_board';

export const openCapacityForm = (departmentId: string): void =>
  void pushView(<CapacityDialog departmentId={departmentId} />, 'dialog');

const explainCapacity = refusalSentences({
  VALUE_OUT_OF_PLAUSIBLE_RANGE: [
    'Il ne peut pas y avoir plus de lits libres que de lits au total.',
    'There cannot be more free beds than beds in total.',
  ],
});

const questions = [
  { kind: 'whole', name: 'total', label: ['Lits au total', 'Total beds'], required: true, most: 5 },
  { kind: 'whole', name: 'available', label: ['Lits libres', 'Free beds'], required: true, most: 5 },
] as const satisfies Questions;

/** How many beds the department has, and how many are free now. */
function CapacityDialog({ departmentId }: { departmentId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="capacity"
      about={departmentId}
      ofNow
      title={pickLocalized('Déclarer la capacité', 'Report capacity')}
      saveLabel={pickLocalized('Envoyer', 'Submit')}
      questions={questions}
      explain={explainCapacity}
      save={async ({ total, available }) => {
        await reportDepartmentCapacity(departmentId, total, available);
        showMessageSnack(pickLocalized('Capacité enregistrée (datée).', 'Capacity saved (dated).'));
      }}
    />
  );
}
