import { ScreenRecordingGuard } from '../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { useHasBeenSeen } from '../../core/ui/pages/use_read_at_opening';
import type { OpenedPatient } from './patient_actions';
import { PatientOverview } from './patient_overview';

/** The page of one patient. Nothing of her is read behind the lock: she is told of every look. */
export const ProPatientScreen = (patient: OpenedPatient) => (
  <ScreenRecordingGuard>
    {useHasBeenSeen() ? (
      <PatientOverview {...patient} />
    ) : (
      <SimplePage title={patient.label || 'Patient'}>{null}</SimplePage>
    )}
  </ScreenRecordingGuard>
);
