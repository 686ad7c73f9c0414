import { useState } from 'react';
import type { AuthorisedPatient } from '../../../core/account/authorised_patients';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { SelectField } from '../../../core/ui/fields/select_field';
import { TextField } from '../../../core/ui/fields/text_field';

const explain = refusalSentences({
  PARTICIPANT_NOT_ELIGIBLE: [
    "Personne ne peut répondre pour ce patient : il n'a pas de compte Tuvela.",
    'Nobody can answer for this patient: they have no Tuvela account.',
  ],
});

interface ConsentRequestDialogProps {
  conversationId: string;
  patients: readonly AuthorisedPatient[];
}

/** Asks a patient whether the conference may see her record. */
export function ConsentRequestDialog({ conversationId, patients }: ConsentRequestDialogProps) {
  const pickLocalized = usePickLocalized();
  const [patientId, setPatientId] = useState<string | null>(null);
  const [purpose, setPurpose] = useState('');

  async function requestConferenceConsent() {
    const reason = purpose.trim();
    await callAppRpc('request_conference_consent', {
      p_conv: conversationId,
      p_patient: patientId ?? '',
      p_purpose: reason.length >= 3 ? reason : pickLocalized('Concertation médicale', 'Case conference'),
    });
    showMessageSnack(pickLocalized('Demande envoyée au patient.', 'Request sent to the patient.'));
  }

  return (
    <SavingDialog
      title={pickLocalized("Présenter le dossier d'un patient", "Present a patient's record")}
      saveLabel={pickLocalized("Demander l'accord", 'Ask for consent')}
      disabled={patientId === null}
      explain={explain}
      save={requestConferenceConsent}
    >
      <p>
        {pickLocalized(
          "Le patient reçoit une notification et décide. Sans son accord, le dossier n'est pas présenté.",
          'The patient receives a notification and decides. Without their consent, the record is not shown.',
        )}
      </p>
      <SelectField
        label={pickLocalized('Patient', 'Patient')}
        hint={
          patients.length === 0
            ? pickLocalized('Aucun patient autorisé.', 'No authorised patient.')
            : undefined
        }
        options={patients.map((patient) => ({ value: patient.patientId, label: patient.label }))}
        value={patientId}
        onChange={setPatientId}
      />
      <TextField
        label={pickLocalized('Pourquoi (montré au patient)', 'Why (shown to the patient)')}
        multiline
        maxLength={300}
        value={purpose}
        onChange={setPurpose}
      />
    </SavingDialog>
  );
}
