import { useState } from 'react';
import type { DirectoryDoctorRow } from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';
import { refusalSentences } from '../../core/errors/refusal';
import { pushView } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { RadioRows } from '../../core/ui/fields/radio_rows';
import { SearchField } from '../../core/ui/fields/search_field';
import { TextField } from '../../core/ui/fields/text_field';
import { useSearch } from '../../core/ui/fields/use_search';
import { SearchResults } from '../../core/ui/lists/search_results';
import { listReferralDoctors } from './referral_doctors';

const shortestMission = 10;

const referralSentence = refusalSentences({
  ALREADY_LINKED: ['Ce médecin suit déjà ce patient.', 'This doctor already follows this patient.'],
  ALREADY_EXISTS: [
    'Ce médecin a déjà une demande pour ce patient, à laquelle il doit répondre.',
    'This doctor already has a request for this patient to answer.',
  ],
});

/** Lets a professional send a patient to a specialist. */
export const openSpecialistReferralSheet = (patientId: string): void =>
  void pushView(<SpecialistReferralForm patientId={patientId} />, 'sheet');

function SpecialistReferralForm({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const [specialist, setSpecialist] = useState<Pick<DirectoryDoctorRow, 'doctor_id' | 'full_name'> | null>(
    null,
  );
  const [mission, setMission] = useState('');
  const [isIncomplete, setIncomplete] = useState(false);
  const search = useSearch({ searchFor: listReferralDoctors });

  function check(): boolean {
    const isComplete = specialist !== null && mission.trim().length >= shortestMission;
    setIncomplete(!isComplete);
    return isComplete;
  }

  async function sendSpecialistReferral() {
    await callAppRpc('refer_to_specialist', {
      p_patient: patientId,
      p_specialist: specialist?.doctor_id ?? '',
      p_mission: mission.trim(),
    });
    showMessageSnack(
      pickLocalized(
        'Demande envoyée au spécialiste. Le patient est prévenu.',
        'Request sent to the specialist. The patient is notified.',
      ),
    );
  }

  return (
    <SavingDialog
      title={pickLocalized('Orienter vers un spécialiste', 'Refer to a specialist')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      check={check}
      explain={referralSentence}
      save={sendSpecialistReferral}
    >
      <SearchField label={pickLocalized('Nom du médecin', 'Doctor name')} isLabelShown {...search.field} />
      <SearchResults of={search}>
        {(doctors) => (
          <RadioRows
            label={pickLocalized('Spécialiste', 'Specialist')}
            options={doctors.map(({ doctor_id, full_name, specialty_fr }) => ({
              value: doctor_id,
              label: full_name,
              description: specialty_fr ?? undefined,
            }))}
            value={specialist?.doctor_id ?? null}
            onChange={(id) => setSpecialist(doctors.find(({ doctor_id }) => doctor_id === id) ?? null)}
          />
        )}
      </SearchResults>
      {/* Another search may no longer show whom she has chosen. */}
      {specialist && (
        <p>
          {pickLocalized('Spécialiste choisi : ', 'Chosen specialist: ')}
          <strong>{specialist.full_name}</strong>
        </p>
      )}
      <TextField
        label={pickLocalized(
          'Mission : ce que vous attendez du spécialiste',
          'Mission: what you expect from the specialist',
        )}
        hint={pickLocalized(
          "Ex. : avis cardiologique, souffle découvert à l'examen.",
          'E.g. cardiology opinion, murmur found on examination.',
        )}
        multiline
        maxLength={1000}
        value={mission}
        onChange={setMission}
      />
      {isIncomplete && (
        <ErrorBanner
          message={pickLocalized(
            'Choisissez le spécialiste et décrivez la mission (10 caractères au moins).',
            'Choose the specialist and describe the mission (at least 10 characters).',
          )}
        />
      )}
    </SavingDialog>
  );
}
