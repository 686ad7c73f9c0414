import IcOutlineMedication from '~icons/ic/outline-medication';
import type { MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';
import { usePickLocalized } from '../../../core/text/language';
import { ProgressLine } from '../../../core/ui/facts/progress_line';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { treatmentDay } from './treatment_day';

/** What somebody takes, when, and how far she has got with it. */
export function TreatmentCard({ plan }: { plan: MedicationPlanRow }) {
  const pickLocalized = usePickLocalized();
  const progress = treatmentDay(plan);
  const facts = [
    plan.dose_text,
    ...(plan.reminder_times ?? []).map((time) => time.slice(0, 5)),
    plan.source === 'PRESCRIPTION'
      ? pickLocalized('Sur ordonnance', 'Prescribed')
      : pickLocalized('Déclaré par vous', 'Declared by you'),
    plan.status === 'INTERRUPTION_REPORTED' &&
      pickLocalized('Interruption signalée', 'Interruption reported'),
  ];
  return (
    <Card>
      <ListRow
        leading={<IcOutlineMedication />}
        title={[plan.medication_name, plan.strength].filter(Boolean).join(' ')}
        subtitle={facts.filter(Boolean).join('\u00a0· ')}
      />
      {progress && (
        <ProgressLine
          label={
            <strong>
              {pickLocalized(
                `Jour ${progress.day} sur ${progress.total}`,
                `Day ${progress.day} of ${progress.total}`,
              )}
            </strong>
          }
          value={progress.done}
          max={progress.total}
        />
      )}
    </Card>
  );
}
