import { useQuery } from '@tanstack/react-query';
import IcRoundWarning from '~icons/ic/round-warning';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { patientMeasurementAlertsProvider } from '../../measurements/monitoring/measurement_alerts';
import { measurementTypeLabel, takenReading } from '../../measurements/readings/measurement_types';
import { alertCenterProvider } from './clinical_alerts';

interface StillDangerousProps {
  patientId: string;
  /** Whom it is about, where that isn't plain. */
  name?: string | null;
}

/** Every alert that nobody has acknowledged of a patient who is about to leave: one danger mustn't hide another. */
export function StillDangerous({ patientId, name }: StillDangerousProps) {
  const pickLocalized = usePickLocalized();
  const { data = [] } = useQuery(alertCenterProvider);
  const hers = data.filter(({ patient_id }) => patient_id === patientId);
  // That a colleague has acknowledged it ends no danger.
  const lasting = (useQuery(patientMeasurementAlertsProvider(patientId)).data ?? []).filter(
    ({ severity, raised_at }) =>
      severity === 'URGENT' && !hers.some((alert) => Date.parse(alert.raised_at) === Date.parse(raised_at)),
  );
  return [
    ...hers.map(({ id, why }) => ({ id, why: why ?? pickLocalized('Alerte', 'Alert') })),
    ...lasting.map((alert) => ({
      id: `${alert.type} ${alert.raised_at}`,
      why: `${measurementTypeLabel(pickLocalized, alert.type)} ${takenReading(alert)}`,
    })),
  ].map(({ id, why }) => (
    <InfoNote key={id} icon={<IcRoundWarning />} tone="red">
      {[name, why].filter(Boolean).join('. ')}
    </InfoNote>
  ));
}
