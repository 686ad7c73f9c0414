import { useQuery } from '@tanstack/react-query';
import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlinePolicy from '~icons/ic/outline-policy';
import IcOutlineVideoLibrary from '~icons/ic/outline-video-library';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundQuestionMark from '~icons/ic/round-question-mark';
import { prescribeLocation } from '../../core/account/patient_location';
import { usePatientName } from '../../core/account/use_patient_name';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { push } from '../../core/navigation/page_stack';
import { allergiesProvider, KnownAllergies } from '../../core/patient/known_allergies';
import { KnownPregnancy, useKnownPregnancies } from '../../core/patient/known_pregnancy';
import { usePickLocalized } from '../../core/text/language';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { ListRow } from '../../core/ui/lists/list_row';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';
import { ActionButtons } from './action_buttons';
import { LeadToDangers } from './lead_to_dangers';
import { NewbornRows } from './newborn_rows';
import { useOpenedRecord } from './opened_record';
import type { OpenedPatient } from './patient_actions';
import { patientFacts } from './patient_facts';
import styles from './patient_overview.module.css';
import { PatientPanels } from './patient_panels';

const panelsId = 'patient-panels';

/** How a patient is, and what can be done for her; or that her record is closed to whoever looks. */
export function PatientOverview({ patientId, label }: OpenedPatient) {
  const pickLocalized = usePickLocalized();
  const { record, listed, isClosed, isOpen, isListComing } = useOpenedRecord(patientId);
  const allergies = useQuery(allergiesProvider(patientId));
  const patient = { patientId, label: usePatientName(patientId, label) };
  const access = useQuery(workspaceAccessProvider);
  // While it loads, and when it couldn't be read, nobody is offered what only prescribers may do.
  const canPrescribe = access.data?.canPrescribe === true;
  const pregnancies = useKnownPregnancies(patientId);
  const isTopComing = useBriefWait(
    access.isPending || isListComing || allergies.isPending || pregnancies.isLoading,
  );
  return (
    <SimplePage
      title={patient.label || 'Patient'}
      subtitle={listed && patientFacts(pickLocalized, listed)}
      wide
      icons={
        <>
          <IconButton
            label={pickLocalized("Mes droits d'accès à ce patient", 'My access rights for this patient')}
            icon={<IcOutlinePolicy />}
            onPress={() => push(`/pro/access-rights?patient=${patientId}`)}
          />
          <IconButton
            label="Consultations"
            icon={<IcOutlineVideoLibrary />}
            onPress={() => push(`/records/consultations?patient=${patientId}`)}
          />
        </>
      }
    >
      {isClosed && (
        <InfoNote icon={<IcOutlineLock />} tone="red">
          <p role="alert">
            {pickLocalized(
              "Vous n'avez pas accès au dossier de ce patient.",
              "You don't have access to this patient's record.",
            )}
          </p>
          {canPrescribe && (
            <p>
              {pickLocalized(
                'Pour le lire et prescrire, demandez au patient de vous choisir : « Ajouter un médecin », ou « Déclarer le pédiatre » pour un enfant.',
                'To read it and prescribe, ask the patient to choose you: “Add a doctor”, or “Declare the paediatrician” for a child.',
              )}
            </p>
          )}
        </InfoNote>
      )}
      {isOpen && (
        <>
          <KnownAllergies patientId={patientId} />
          <KnownPregnancy patientId={patientId} />
          {listed?.provisional && listed.birthYear == null && <OpenedAtArrival />}
          <div className={styles.below} hidden={isTopComing}>
            <LeadToDangers patientId={patientId} to={panelsId} />
            <NewbornRows patientId={patientId} areInDanger />
            <ActionButtons
              patient={patient}
              canPrescribe={canPrescribe}
              isUnverified={listed?.provisional ?? false}
            />
            <PatientPanels id={panelsId} patientId={patientId} record={record} />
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

/** Nobody knew her when she came; her own record, with what she doesn't bear, may be another one. */
function OpenedAtArrival() {
  const pickLocalized = usePickLocalized();
  return (
    <ListRow
      leading={<IcRoundQuestionMark />}
      tone="orange"
      title={pickLocalized("Dossier ouvert à l'arrivée", 'Record opened on arrival')}
      subtitle={pickLocalized(
        'Si la personne en a déjà un, écrivez au support Tuvela : il joint les deux.',
        'If the person already has one, write to Tuvela support, who will join the two.',
      )}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => void push('/support')}
    />
  );
}
