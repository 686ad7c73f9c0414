import { useQuery } from '@tanstack/react-query';
import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcOutlineLock from '~icons/ic/outline-lock';
import { prescribeLocation } from '../../core/account/patient_location';
import { toAppError } from '../../core/errors/app_error';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { useReadAtOpening } from '../../core/ui/pages/use_read_at_opening';
import { measurementSummaryProvider } from '../measurements/monitoring/follow_up_summary';
import { KnownAllergies } from '../record/overview/known_allergies';
import { readPatientTimeline } from '../record/timeline/timeline';
import { LastThirtyDays } from './last_thirty_days';
import { PatientActionRow, useCanPrescribe } from './patient_action_row';
import type { OpenedPatient } from './patient_actions';
import styles from './patient_overview.module.css';
import { patientPanels } from './patient_panels';
import { RecordEntries } from './record_entries';

/** Stands in the log that the patient can read. */
const purpose = 'Suivi du patient (espace professionnel)';

const isForbidden = (failure: unknown): boolean =>
  failure !== null && toAppError(failure).kind === 'forbidden';

/** How a patient is, and what can be done for her; or that her record is closed to whoever looks. */
export function PatientOverview(patient: OpenedPatient) {
  const { patientId } = patient;
  const pickLocalized = usePickLocalized();
  const record = useReadAtOpening('read_patient_timeline', () =>
    readPatientTimeline(patientId, null, purpose),
  );
  const readings = useQuery(measurementSummaryProvider(patientId, 'BLOOD_PRESSURE'));
  // She may have opened one part of it alone; until that is known, no part says by itself that it is closed.
  const isClosed = isForbidden(record.error);
  if (isClosed && readings.isPending) return null;
  if (isClosed && isForbidden(readings.error)) {
    return (
      <InfoNote icon={<IcOutlineLock />} tone="red">
        <p role="alert">
          {pickLocalized(
            "Vous n'avez pas accès au dossier de ce patient.",
            "You don't have access to this patient's record.",
          )}
        </p>
      </InfoNote>
    );
  }
  return (
    <>
      <KnownAllergies patientId={patientId} />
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
