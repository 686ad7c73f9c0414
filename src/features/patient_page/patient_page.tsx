import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcOutlinePolicy from '~icons/ic/outline-policy';
import IcOutlineVideoLibrary from '~icons/ic/outline-video-library';
import { push } from '../../core/navigation/page_stack';
import { prescribeLocation } from '../../core/navigation/patient_location';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { ScreenRecordingGuard } from '../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { PatientActionRow, useCanPrescribe } from './patient_action_row';
import type { OpenedPatient } from './patient_actions';
import { patientPanels } from './patient_panels';

/** Everything that a professional knows of one patient, and can do for her. */
export function PatientPage({ patientId, label }: OpenedPatient) {
  const pickLocalized = usePickLocalized();
  const canPrescribe = useCanPrescribe();
  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={label}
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
        <PatientActionRow patientId={patientId} label={label} />
        {patientPanels.map((Panel, index) => (
          <Panel key={index} patientId={patientId} />
        ))}
        {canPrescribe && (
          <BottomBar>
            <PrimaryButton
              label={pickLocalized('Rédiger une ordonnance', 'Write a prescription')}
              icon={<IcOutlineEditNote />}
              onPress={() => push(prescribeLocation(patientId, label))}
            />
          </BottomBar>
        )}
      </SimplePage>
    </ScreenRecordingGuard>
  );
}
