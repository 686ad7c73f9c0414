import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { Card } from '../../../core/ui/lists/card';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import { formatReadingValue, measurementTypeLabel } from '../readings/measurement_types';
import { type CheckedReading, isTimeDoubtful } from './checked_readings';
import styles from './received_readings.module.css';

interface ReceivedReadingsProps {
  readings: readonly CheckedReading[];
  onChange: (readings: CheckedReading[]) => void;
}

/** What a device has sent, to be looked at: whether it is sent, and from when it is. */
export function ReceivedReadings({ readings, onChange }: ReceivedReadingsProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const change = (changed: CheckedReading, changes: Partial<CheckedReading>) =>
    onChange(readings.map((each) => (each === changed ? { ...each, ...changes } : each)));
  return readings.map((checked, index) => {
    const { reading, arrival, isRecognised, isChosen, time } = checked;
    const { type, value, secondaryValue, unit, measuredAt, quality } = reading;
    const facts = [
      measuredAt?.replace('T', ' ') ?? format.dateTime(arrival.measured_at),
      quality === 'QUESTIONABLE' && pickLocalized('Qualité douteuse', 'Doubtful quality'),
      !isRecognised &&
        pickLocalized(
          "Ce modèle n'est pas reconnu pour ce type de mesure : non envoyée",
          'This model is not recognised for this type of reading: not sent',
        ),
    ].filter(Boolean);
    return (
      <Card key={index}>
        <CheckRow
          label={
            <span className={styles.reading}>
              {measurementTypeIcon(type)}
              {measurementTypeLabel(pickLocalized, type)} · {formatReadingValue(value, secondaryValue, unit)}
            </span>
          }
          description={facts.join(' · ')}
          checked={isChosen}
          disabled={!isRecognised}
          onChange={(chosen) => change(checked, { isChosen: chosen })}
        />
        {isChosen && isTimeDoubtful(checked) && (
          <>
            <p>
              {pickLocalized(
                "L'heure de l'appareil semble fausse. Quand avez-vous pris cette mesure ?",
                "The device's clock seems wrong. When did you take this reading?",
              )}
            </p>
            <SegmentedChoice
              label={pickLocalized('Quand avez-vous pris cette mesure ?', 'When did you take this reading?')}
              options={[
                { value: 'now', label: pickLocalized('Maintenant', 'Now') },
                { value: 'device', label: format.dateTime(measuredAt) },
              ]}
              value={time ?? ('' as 'now')}
              onChange={(answer) => change(checked, { time: answer })}
            />
          </>
        )}
      </Card>
    );
  });
}
