import { longestPurpose } from '../../../../contract/connect/conferences';
import { shortestNote } from '../../../../contract/written_texts';
import type { AuthorisedPatient } from '../../../core/account/authorised_patients';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';

const explain = refusalSentences({
  PARTICIPANT_NOT_ELIGIBLE: [
    "Personne ne peut répondre pour ce patient : il n'a pas de compte Tuvela.",
    'Nobody can answer for this patient: they have no Tuvela account.',
  ],
});

const questionsFor = (patients: readonly AuthorisedPatient[]) =>
  [
    {
      kind: 'select',
      name: 'patientId',
      label: 'Patient',
      options: Object.fromEntries(patients.map(({ patientId, label }) => [patientId, label])),
      hint: patients.length === 0 ? ['Aucun patient autorisé.', 'No authorised patient.'] : undefined,
    },
    {
      kind: 'text',
      name: 'purpose',
      label: ['Pourquoi (montré au patient)', 'Why (shown to the patient)'],
      lines: 3,
      most: longestPurpose,
    },
  ] as const satisfies Questions;

interface ConsentRequestDialogProps {
  conversationId: string;
  patients: readonly AuthorisedPatient[];
}

/** Asks a patient whether the conference may see her record. */
export function ConsentRequestDialog({ conversationId, patients }: ConsentRequestDialogProps) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="conference consent"
      about={conversationId}
      title={pickLocalized("Présenter le dossier d'un patient", "Present a patient's record")}
      saveLabel={pickLocalized("Demander l'accord", 'Ask for consent')}
      questions={questionsFor(patients)}
      isReady={({ patientId }) => patientId != null}
      explain={explain}
      save={async ({ patientId, purpose }) => {
        await callAppRpc('request_conference_consent', {
          p_conv: conversationId,
          p_patient: patientId ?? '',
          p_purpose:
            purpose.length >= shortestNote
              ? purpose
              : pickLocalized('Concertation médicale', 'Case conference'),
        });
        showMessageSnack(pickLocalized('Demande envoyée au patient.', 'Request sent to the patient.'));
      }}
    >
      <p>
        {pickLocalized(
          "Le patient reçoit une notification et décide. Sans son accord, le dossier n'est pas présenté.",
          'The patient receives a notification and decides. Without their consent, the record is not shown.',
        )}
      </p>
    </FormDialog>
  );
}
