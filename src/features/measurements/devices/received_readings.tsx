import { serverNow } from '../../../core/state/server_clock';
import { parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { Card } from '../../../core/ui/lists/card';
import { formatMeasurementNumber, measurementTypeLabel } from '../readings/measurement_types';
import type { ParsedDeviceReading } from './gatt_payload';

/** A reading as its owner sees it before it is sent. */
export interface CheckedReading {
  reading: ParsedDeviceReading;
  /** Only what the model measures can be sent. */
  isRecognised: boolean;
  isChosen: boolean;
  /** What she has said about a date that is far from now. */
  time: 'now' | 'device' | null;
}

const checkReadings = (
  readings: readonly ParsedDeviceReading[],
  types: readonly string[],
): CheckedReading[] =>
  readings.map((reading) => {
    const isRecognised = types.includes(reading.type);
    return { reading, isRecognised, isChosen: isRecognised, time: null };
  });

/** What a device has sent now, behind what it had sent before and nobody has decided on yet. */
export function addReceived(
  earlier: readonly CheckedReading[],
  readings: readonly ParsedDeviceReading[],
  types: readonly string[],
): CheckedReading[] {
  const known = new Set(earlier.map(({ reading }) => JSON.stringify(reading)));
  const fresh = readings.filter((reading) => !known.has(JSON.stringify(reading)));
  return [...earlier, ...checkReadings(fresh, types)];
}

/** A clock that fell back files a dangerous value as an old one, and nobody is alerted. */
const doubtful = 5 * 3_600_000;

const isTimeDoubtful = ({ reading }: CheckedReading, now: Date): boolean => {
  const at = parseDateText(reading.measuredAt);
  return at !== null && Math.abs(at.getTime() - now.getTime()) >= doubtful;
};

export const isAnswered = (checked: CheckedReading, now: Date): boolean =>
  checked.time !== null || !isTimeDoubtful(checked, now);

/** When it was taken; null for now, also where the device's clock is a little ahead. */
export function takenAt({ reading, time }: CheckedReading, now: Date): Date | null {
  const at = time === 'now' ? null : parseDateText(reading.measuredAt);
  return at && at < now ? at : null;
}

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
    const { reading, isRecognised, isChosen, time } = checked;
    const { type, value, secondaryValue, unit, measuredAt, quality } = reading;
    const numbers = [value, ...(secondaryValue === null ? [] : [secondaryValue])].map(
      formatMeasurementNumber,
    );
    const facts = [
      measuredAt && format.dateTime(measuredAt),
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
          label={`${measurementTypeLabel(pickLocalized, type)} · ${numbers.join('/')} ${unit}`}
          description={facts.join(' · ')}
          checked={isChosen}
          disabled={!isRecognised}
          onChange={(chosen) => change(checked, { isChosen: chosen })}
        />
        {isChosen && isTimeDoubtful(checked, serverNow()) && (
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
