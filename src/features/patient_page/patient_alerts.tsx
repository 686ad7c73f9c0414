import { useQuery } from '@tanstack/react-query';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { MeasurementAlertsCard } from '../measurements/monitoring/measurement_alerts_card';
import { ClinicalAlertCard } from '../workspace/tasks/clinical_alert_card';
import { alertCenterProvider } from '../workspace/tasks/clinical_alerts';
import { useOpenReadings } from './open_readings';

/** Whatever is open about a patient: critical results, missed treatments and rules, and her readings. */
export function PatientAlerts({ patientId }: { patientId: string }) {
  const alerts = useQuery(alertCenterProvider);
  return (
    <>
      <AsyncContent of={alerts}>
        {(rows) =>
          rows
            .filter(({ patient_id, kind }) => patient_id === patientId && kind !== 'MEASUREMENT')
            .map((alert) => <ClinicalAlertCard key={alert.id} alert={alert} onHerPage />)
        }
      </AsyncContent>
      <MeasurementAlertsCard patientId={patientId} onOpen={useOpenReadings(patientId)} />
    </>
  );
}
