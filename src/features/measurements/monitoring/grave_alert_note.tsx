import { useQuery } from '@tanstack/react-query';
import type { MeasurementAlertRow } from '../../../../contract/measurements/readings';
import { usePickLocalized } from '../../../core/text/language';
import { DangerNote } from '../readings/danger_note';
import { savedReading } from '../readings/evaluations';
import { keptMeasurementsProvider } from '../readings/measurements';
import { areTakenByStaff } from './taken_by_staff';

interface GraveAlertNoteProps {
  patientId: string;
  alerts: readonly MeasurementAlertRow[];
}

/** What a patient in danger does now, or her family. Nobody has to send help to a hospital bed. */
export function GraveAlertNote({ patientId, alerts }: GraveAlertNoteProps) {
  const pickLocalized = usePickLocalized();
  const { rows = [] } = useQuery(keptMeasurementsProvider(patientId)).data ?? {};
  return (
    <DangerNote
      text={
        areTakenByStaff(alerts, rows)
          ? pickLocalized(
              "Un soignant a pris cette mesure. Si aucun n'est plus sur place, contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
              'A health worker took this reading. If none is there any more, contact a professional now or use the emergency button.',
            )
          : savedReading.label(pickLocalized, 'URGENT_VALUE')
      }
    />
  );
}
