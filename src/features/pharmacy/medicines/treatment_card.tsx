import IcOutlineMedication from '~icons/ic/outline-medication';
import type { MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';
import { usePickLocalized } from '../../../core/text/language';
import { ProgressLine } from '../../../core/ui/facts/progress_line';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { DoseHour } from './dose_hour';
import { AskBeforeTakingAgain } from './medicine_warnings';
import styles from './medicines.module.css';
import { treatmentDay } from './treatment_day';

/** What somebody takes, when, and how far she has got with it. */
export function TreatmentCard({ plan }: { plan: MedicationPlanRow }) {
  const pickLocalized = usePickLocalized();
  const progress = treatmentDay(plan);
  const facts = [
    plan.source === 'PRESCRIPTION'
      ? pickLocalized('Sur ordonnance', 'Prescribed')
      : pickLocalized('Déclaré par vous', 'Declared by you'),
    plan.status === 'INTERRUPTION_REPORTED' &&
      pickLocalized('Interruption signalée', 'Interruption reported'),
  ];
  return (
    <ItemCard
      leading={<IcOutlineMedication />}
      title={[plan.medication_name, plan.strength].filter(Boolean).join(' ')}
      subtitle={
        <>
          {plan.dose_text}
          <span className={styles.hours}>
            {plan.reminder_times?.map((time) => (
              <DoseHour key={time} time={time.slice(0, 5)} />
            ))}
          </span>
          {facts.filter(Boolean).join('\u00a0· ')}
        </>
      }
    >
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
      {plan.status === 'INTERRUPTION_REPORTED' && <AskBeforeTakingAgain />}
    </ItemCard>
  );
}
