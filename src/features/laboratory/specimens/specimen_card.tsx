import IcRoundPriorityHigh from '~icons/ic/round-priority-high';
import type { SpecimenRow } from '../../../../contract/laboratory';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { ListRow } from '../../../core/ui/lists/list_row';
import styles from './specimen_card.module.css';
import { kindOfSpecimen, specimenStatuses, specimenStatusLabel } from './specimens';
import { readTube } from './tube_patient';

/** One tube among those of others: whose it is stands out. */
export function SpecimenCard({ specimen, onPress }: { specimen: SpecimenRow; onPress: () => void }) {
  const { status, collected_at, tests, rejection_reason, priority } = specimen;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { patient } = readTube(specimen);
  return (
    <ListRow
      leading={specimenStatuses.icon(status)}
      tone={specimenStatuses.tone(status)}
      title={kindOfSpecimen(specimen)}
      subtitle={
        <>
          {patient && <strong className={styles.patient}>{patient}</strong>}{' '}
          {[
            specimenStatusLabel(pickLocalized, status),
            format.dateTime(collected_at),
            tests?.join(', '),
            rejection_reason,
          ]
            .filter(Boolean)
            .join(' • ')}
        </>
      }
      trailing={
        (priority === 'URGENT' || priority === 'STAT') && (
          <IcRoundPriorityHigh style={toneStyle('red')} role="img" aria-hidden={false} aria-label="Urgent" />
        )
      }
      onPress={onPress}
    />
  );
}
