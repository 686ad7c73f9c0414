import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { isOpenDose, type ScheduledDose } from '../../../../contract/workspace/nursing';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { medicineText } from './dose_schedule';

/** Beside a dose: the patient gets the same from another treatment. */
export function SameMedicineNote({ other }: { other: ScheduledDose }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const medicine = medicineText(other.medication, other.strength);
  const time = format.time(other.scheduled_at);
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
      {isOpenDose(other.status)
        ? pickLocalized(
            `Même principe actif prévu à ${time} : ${medicine}. Vérifiez avec le prescripteur.`,
            `Same ingredient due at ${time}: ${medicine}. Check with the prescriber.`,
          )
        : pickLocalized(
            `Même principe actif donné vers ${time} : ${medicine}. Vérifiez avec le prescripteur.`,
            `Same ingredient given around ${time}: ${medicine}. Check with the prescriber.`,
          )}
    </InfoNote>
  );
}
