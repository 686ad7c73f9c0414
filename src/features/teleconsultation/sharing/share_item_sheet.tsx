import { useState } from 'react';
import type { PatientConsultationRow } from '../../../../contract/teleconsultation/reports';
import type { ItemType } from '../../../../contract/teleconsultation/shares';
import { consultationErrorMessage } from '../../../core/errors/consultation_error';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { RadioRows } from '../../../core/ui/fields/radio_rows';
import { SearchField } from '../../../core/ui/fields/search_field';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { SliderField } from '../../../core/ui/fields/slider_field';
import { useSearch } from '../../../core/ui/fields/use_search';
import { SearchResults } from '../../../core/ui/lists/search_results';
import { listReferralDoctors } from '../../care_team/referral_doctors';
import { ConsultationRecordsRepository } from '../consultation_records_repository';

const usualDays = 30;
const mostDaysOfAdults = 365;

interface ShareItemSheetProps {
  patientId: string;
  consultation: PatientConsultationRow;
  /** For how long at most, where the usual limit doesn't hold. */
  mostDays?: number;
}

/** Lets one doctor read one thing for some days. */
export function ShareItemSheet({
  patientId,
  consultation: { transcript_id, report_id },
  mostDays = mostDaysOfAdults,
}: ShareItemSheetProps) {
  const pickLocalized = usePickLocalized();
  const items: { value: ItemType; label: string; id: string | null }[] = [
    { value: 'TRANSCRIPT', label: pickLocalized('Transcription', 'Transcript'), id: transcript_id },
    { value: 'REPORT', label: pickLocalized('Rapport du médecin', "Doctor's report"), id: report_id },
  ];
  const options = items.filter(({ id }) => id !== null);
  const [itemType, setItemType] = useState<ItemType>(transcript_id ? 'TRANSCRIPT' : 'REPORT');
  const [doctorId, setDoctorId] = useState('');
  const [days, setDays] = useState(Math.min(usualDays, mostDays));
  const search = useSearch({ searchFor: listReferralDoctors });

  async function share() {
    const itemId = items.find(({ value }) => value === itemType)?.id ?? '';
    await ConsultationRecordsRepository.shareItem({ patientId, itemType, itemId, doctorId, days });
    showMessageSnack(pickLocalized('Élément partagé.', 'Item shared.'));
  }

  return (
    <SavingDialog
      title={pickLocalized('Partager un élément', 'Share one item')}
      saveLabel={pickLocalized('Partager', 'Share')}
      disabled={doctorId === ''}
      explain={consultationErrorMessage}
      save={share}
    >
      <p>
        {pickLocalized(
          "Vous choisissez un seul élément et un seul médecin, pour une durée limitée. Vous pouvez retirer l'accès à tout moment.",
          'You choose one item and one doctor, for a limited time. You can withdraw access at any time.',
        )}
      </p>
      <SegmentedChoice
        label={pickLocalized('Élément', 'Item')}
        options={options}
        value={itemType}
        onChange={setItemType}
      />
      <SearchField
        label={pickLocalized('Rechercher un médecin vérifié', 'Search a verified doctor')}
        isLabelShown
        {...search.field}
      />
      <SearchResults of={search}>
        {(doctors) => (
          <RadioRows
            label={pickLocalized('Médecin', 'Doctor')}
            options={doctors.map(({ doctor_id, full_name, specialty_fr }) => ({
              value: doctor_id,
              label: full_name,
              description: specialty_fr ?? undefined,
            }))}
            value={doctorId}
            onChange={setDoctorId}
          />
        )}
      </SearchResults>
      <SliderField
        label={pickLocalized(`Durée : ${days} jours`, `Duration: ${days} days`)}
        min={1}
        max={mostDays}
        value={days}
        onChange={setDays}
      />
    </SavingDialog>
  );
}
