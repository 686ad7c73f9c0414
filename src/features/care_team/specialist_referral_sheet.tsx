import { useState } from 'react';
import { useStore } from 'zustand';
import type { DirectoryDoctorRow } from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';
import type { JsonMap } from '../../core/backend/json_map';
import { createFormMap } from '../../core/form/form_map';
import { useKeptAnswers, useUnsavedAnswers } from '../../core/form/unsaved_answers';
import { pushView } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { SavingFrame } from '../../core/ui/dialogs/saving_frame';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { RadioRows } from '../../core/ui/fields/radio_rows';
import { SearchField } from '../../core/ui/fields/search_field';
import { TextField } from '../../core/ui/fields/text_field';
import { useSearch } from '../../core/ui/fields/use_search';
import { SearchResults } from '../../core/ui/lists/search_results';
import { explainFollowRequest } from './follow_request_sentences';
import { listReferralDoctors } from './referral_doctors';

const shortestMission = 10;

interface Referral {
  specialist?: Pick<DirectoryDoctorRow, 'doctor_id' | 'full_name'> | null;
  mission?: string | null;
}

/** Lets a professional send a patient to a specialist. */
export const openSpecialistReferralSheet = (patientId: string): void =>
  void pushView(<SpecialistReferralSheet patientId={patientId} />, 'sheet');

function SpecialistReferralSheet({ patientId }: { patientId: string }) {
  const kept = useKeptAnswers(`referral ${patientId}`);
  return kept && <SpecialistReferralForm patientId={patientId} kept={kept} />;
}

function SpecialistReferralForm({ patientId, kept }: { patientId: string; kept: JsonMap }) {
  const pickLocalized = usePickLocalized();
  const [form] = useState(() => createFormMap({}, kept));
  const markSaved = useUnsavedAnswers(form, `referral ${patientId}`);
  const { specialist, mission }: Referral = useStore(form.state, ({ values }) => values);
  const [isIncomplete, setIncomplete] = useState(false);
  const search = useSearch({ searchFor: listReferralDoctors });
  const written = mission?.trim() ?? '';

  function check(): boolean {
    const isComplete = Boolean(specialist) && written.length >= shortestMission;
    setIncomplete(!isComplete);
    return isComplete;
  }

  async function sendSpecialistReferral() {
    await callAppRpc('refer_to_specialist', {
      p_patient: patientId,
      p_specialist: specialist?.doctor_id ?? '',
      p_mission: written,
    });
    markSaved();
    showMessageSnack(
      pickLocalized(
        'Demande envoyée au spécialiste. Le patient est prévenu.',
        'Request sent to the specialist. The patient is notified.',
      ),
    );
  }

  return (
    <SavingFrame
      title={pickLocalized('Orienter vers un spécialiste', 'Refer to a specialist')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      check={check}
      explain={explainFollowRequest}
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
            onChange={(id) => form.change({ specialist: doctors.find(({ doctor_id }) => doctor_id === id) })}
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
        value={mission ?? ''}
        onChange={(text) => form.change({ mission: text })}
      />
      {isIncomplete && (
        <ErrorBanner
          message={pickLocalized(
            'Choisissez le spécialiste et décrivez la mission (10 caractères au moins).',
            'Choose the specialist and describe the mission (at least 10 characters).',
          )}
        />
      )}
    </SavingFrame>
  );
}
