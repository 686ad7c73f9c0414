import { useQuery } from '@tanstack/react-query';
import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlinePolicy from '~icons/ic/outline-policy';
import IcOutlineVideoLibrary from '~icons/ic/outline-video-library';
import { toAppError } from '../../core/errors/app_error';
import { push } from '../../core/navigation/page_stack';
import { prescribeLocation } from '../../core/navigation/patient_location';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { ScreenRecordingGuard } from '../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { useReadAtOpening } from '../../core/ui/pages/use_read_at_opening';
import { measurementSummaryProvider } from '../measurements/monitoring/follow_up_summary';
import { readPatientTimeline } from '../record/timeline/timeline';
import { LastThirtyDays } from './last_thirty_days';
import { PatientActionRow, useCanPrescribe } from './patient_action_row';
import type { OpenedPatient } from './patient_actions';
import { patientPanels } from './patient_panels';
import styles from './pro_patient_screen.module.css';
import { RecordEntries } from './record_entries';

/** Stands in the log that the patient can read. */
const purpose = 'Suivi du patient (espace professionnel)';

const isForbidden = (failure: unknown): boolean =>
  failure !== null && toAppError(failure).kind === 'forbidden';

/** Everything that a professional knows of one patient, and can do for her. */
export function ProPatientScreen(patient: OpenedPatient) {
  const { patientId, label } = patient;
  const pickLocalized = usePickLocalized();
  const record = useReadAtOpening('read_patient_timeline', () =>
    readPatientTimeline(patientId, null, purpose),
  );
  const readings = useQuery(measurementSummaryProvider(patientId, 'BLOOD_PRESSURE'));
  // A patient can open a part of her record alone.
  const isRefused = isForbidden(record.error) && isForbidden(readings.error);
  const openAccessRights = () => push(`/pro/access-rights?patient=${patientId}`);
  const accessRights = pickLocalized("Mes droits d'accès à ce patient", 'My access rights for this patient');

  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={label || 'Patient'}
        wide
        menu={[
          {
            label: 'Consultations',
            icon: <IcOutlineVideoLibrary />,
            onPress: () => push(`/records/consultations?patient=${patientId}`),
          },
          { label: accessRights, icon: <IcOutlinePolicy />, onPress: openAccessRights },
        ]}
      >
        {isRefused ? (
          <>
            <InfoNote icon={<IcOutlineLock />} tone="red">
              <p role="alert">
                {pickLocalized(
                  "Vous n'avez pas accès au dossier de ce patient.",
                  "You don't have access to this patient's record.",
                )}
              </p>
            </InfoNote>
            <OutlinedButton label={accessRights} onPress={openAccessRights} />
          </>
        ) : (
          <>
            <PatientActionRow {...patient} />
            <div className={styles.columns}>
              <div className={styles.column}>
                {patientPanels.map((Panel, index) => (
                  <Panel key={index} patientId={patientId} />
                ))}
              </div>
              <LastThirtyDays patientId={patientId} />
              <RecordEntries of={record} />
            </div>
            <PrescribeBar {...patient} />
          </>
        )}
      </SimplePage>
    </ScreenRecordingGuard>
  );
}

function PrescribeBar({ patientId, label }: OpenedPatient) {
  const pickLocalized = usePickLocalized();
  if (!useCanPrescribe()) return null;
  return (
    <BottomBar>
      <PrimaryButton
        label={pickLocalized('Rédiger une ordonnance', 'Write a prescription')}
        icon={<IcOutlineEditNote />}
        onPress={() => push(prescribeLocation(patientId, label))}
      />
    </BottomBar>
  );
}
