import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlinePolicy from '~icons/ic/outline-policy';
import IcOutlineVideoLibrary from '~icons/ic/outline-video-library';
import { authorisedPatientsProvider } from '../../core/account/authorised_patients';
import { prescribeLocation } from '../../core/account/patient_location';
import { usePatientName } from '../../core/account/use_patient_name';
import { toAppError } from '../../core/errors/app_error';
import { push } from '../../core/navigation/page_stack';
import { allergiesProvider, KnownAllergies } from '../../core/patient/known_allergies';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';
import { useReadAtOpening } from '../../core/ui/pages/use_read_at_opening';
import { measurementSummaryProvider } from '../measurements/monitoring/follow_up_summary';
import { readPatientTimeline } from '../record/timeline/timeline';
import { NearActions } from './near_actions';
import { useOfferedActions } from './offered_actions';
import type { OpenedPatient } from './patient_actions';
import { patientFacts } from './patient_facts';
import styles from './patient_overview.module.css';
import { PatientPanels } from './patient_panels';

/** Stands in the log that the patient can read. */
const purpose = 'Suivi du patient (espace professionnel)';

const isForbidden = (failure: unknown): boolean =>
  failure !== null && toAppError(failure).kind === 'forbidden';

/** How a patient is, and what can be done for her; or that her record is closed to whoever looks. */
export function PatientOverview({ patientId, label }: OpenedPatient) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const record = useReadAtOpening('read_patient_timeline', () =>
    readPatientTimeline(patientId, null, purpose),
  );
  const readings = useQuery(measurementSummaryProvider(patientId, 'BLOOD_PRESSURE'));
  const patients = useQuery(authorisedPatientsProvider);
  const allergies = useQuery(allergiesProvider(patientId));
  const listed = patients.data?.find((each) => each.patientId === patientId);
  const patient = { patientId, label: usePatientName(patientId, label) };
  const { canPrescribe, near, further, isSettled } = useOfferedActions(listed);

  // She may have opened one part of it alone; until that is known, no part says by itself that it is closed.
  const mayBeClosed = isForbidden(record.error);
  const isClosed = mayBeClosed && isForbidden(readings.error);
  const readingsAnsweredAt = Math.max(readings.dataUpdatedAt, readings.errorUpdatedAt);
  const isOpen = !isClosed && !(mayBeClosed && readingsAnsweredAt < record.errorUpdatedAt);
  // What was read before she closed it may still be fresh, and counts no more.
  useEffect(() => {
    if (mayBeClosed) {
      void holders.invalidateQueries({ predicate: ({ queryKey }) => queryKey.includes(patientId) });
    }
  }, [mayBeClosed, holders, patientId]);
  const isTopComing = useBriefWait(!isSettled || patients.isPending || allergies.isPending);
  return (
    <SimplePage
      title={patient.label || 'Patient'}
      subtitle={listed && patientFacts(pickLocalized, listed)}
      wide
      menu={[
        ...(isOpen ? further : []).map((action) => ({
          icon: action.icon,
          label: text(action.label),
          onPress: () => action.open(patient),
        })),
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
      {isClosed && (
        <InfoNote icon={<IcOutlineLock />} tone="red">
          <p role="alert">
            {pickLocalized(
              "Vous n'avez pas accès au dossier de ce patient.",
              "You don't have access to this patient's record.",
            )}
          </p>
        </InfoNote>
      )}
      {isOpen && (
        <>
          <KnownAllergies patientId={patientId} />
          <div className={styles.below} hidden={isTopComing}>
            <NearActions actions={near} patient={patient} />
            <PatientPanels patientId={patientId} record={record} />
          </div>
          {canPrescribe && (
            <BottomBar>
              <PrimaryButton
                label={pickLocalized('Rédiger une ordonnance', 'Write a prescription')}
                icon={<IcOutlineEditNote />}
                onPress={() => push(prescribeLocation(patientId, patient.label))}
              />
            </BottomBar>
          )}
        </>
      )}
    </SimplePage>
  );
}
