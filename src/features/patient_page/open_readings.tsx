import { usePatientName } from '../../core/account/use_patient_name';
import { lazyPage } from '../../core/navigation/lazy_page';
import { pushView } from '../../core/navigation/page_stack';

const history = lazyPage(
  async () => (await import('../measurements/readings/measurement_history_screen')).MeasurementHistoryScreen,
);

/** Opens all readings of one type that there are of a patient, with their curve. */
export function useOpenReadings(patientId: string): (type: string) => void {
  const label = usePatientName(patientId, '');
  return (type) => void pushView(history({ type, patient: { patientId, label } }));
}
