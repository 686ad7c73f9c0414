import IcOutlinePolicy from '~icons/ic/outline-policy';
import IcOutlineVideoLibrary from '~icons/ic/outline-video-library';
import { usePatientName } from '../../core/account/use_patient_name';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { ScreenRecordingGuard } from '../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { useHasBeenSeen } from '../../core/ui/pages/use_read_at_opening';
import type { OpenedPatient } from './patient_actions';
import { PatientOverview } from './patient_overview';

/** The page of one patient. Nothing of her is read behind the lock: she is told of every look. */
export function ProPatientScreen({ patientId, label }: OpenedPatient) {
  const pickLocalized = usePickLocalized();
  const isSeen = useHasBeenSeen();
  const name = usePatientName(patientId, label);
  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={name || 'Patient'}
        wide
        menu={[
          {
            label: 'Consultations',
            icon: <IcOutlineVideoLibrary />,
            onPress: () => push(`/records/consultations?patient=${patientId}`),
          },
          {
            label: pickLocalized("Mes droits d'accès à ce patient", 'My access rights for this patient'),
            icon: <IcOutlinePolicy />,
            onPress: () => push(`/pro/access-rights?patient=${patientId}`),
          },
        ]}
      >
        {isSeen && <PatientOverview patientId={patientId} label={name} />}
      </SimplePage>
    </ScreenRecordingGuard>
  );
}
