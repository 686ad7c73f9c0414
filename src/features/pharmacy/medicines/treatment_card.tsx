import IcOutlineMedication from '~icons/ic/outline-medication';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ProgressLine } from '../../../core/ui/facts/progress_line';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { allergyWarning } from '../dose_words';
import { AskBeforeItEnds, AskBeforeTakingAgain } from './medicine_warnings';
import type { FollowedPlan } from './my_medicines';
import { isRenewed, isRunningOut, treatmentDay } from './treatment_day';

/** What somebody takes, when, and how far she has got with it. */
export function TreatmentCard({ plan, plans }: { plan: FollowedPlan; plans: readonly FollowedPlan[] }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const progress = treatmentDay(plan);
  const facts = [
    plan.dose_text,
    ...(plan.reminder_times ?? []).map((time) => time.slice(0, 5)),
    plan.source === 'PRESCRIPTION'
      ? pickLocalized('Sur ordonnance', 'Prescribed')
      : pickLocalized('Déclaré par vous', 'Declared by you'),
    plan.status === 'INTERRUPTION_REPORTED' &&
      pickLocalized('Interruption signalée', 'Interruption reported'),
    progress?.done === 0 &&
      pickLocalized(
        `Commence le ${format.date(plan.start_date)}`,
        `Begins on ${format.date(plan.start_date)}`,
      ),
  ];
  return (
    <ItemCard
      leading={<IcOutlineMedication />}
      title={[plan.medication_name, plan.strength].filter(Boolean).join(' ')}
      subtitle={facts.filter(Boolean).join('\u00a0· ')}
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
      {/* No dose above says it. */}
      {!plan.reminder_times?.length && plan.allergies && plan.allergies.length > 0 && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="red">
          {text(allergyWarning(plan.allergies.join(', ')))}
        </InfoNote>
      )}
      {plan.status === 'INTERRUPTION_REPORTED' && <AskBeforeTakingAgain />}
      {plan.status === 'ACTIVE' && progress && isRunningOut(progress) && !isRenewed(plan, plans) && (
        <AskBeforeItEnds lastDay={plan.end_date} />
      )}
    </ItemCard>
  );
}
