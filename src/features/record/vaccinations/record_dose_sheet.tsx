import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { VaccinationDoseRow, VaccinationParams } from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce } from '../../../core/backend/create_once';
import { refusalSentences } from '../../../core/errors/refusal';
import { pushView } from '../../../core/navigation/page_stack';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { DateField } from '../../../core/ui/fields/date_field';
import { dayProblem } from '../../../core/ui/fields/date_range';
import { TextField } from '../../../core/ui/fields/text_field';
import { Muted } from '../overview/record_section';
import { doseTitle, vaccinationPlanProvider } from './vaccination_plan';

interface RecordDoseSheetProps {
  dose: VaccinationDoseRow;
  patientId: string;
  professionalMode: boolean;
}

/** Answers whether the dose has been recorded. */
export const openRecordDoseSheet = async (
  dose: VaccinationDoseRow,
  patientId: string,
  professionalMode: boolean,
): Promise<boolean> =>
  (await pushView<true>(<RecordDoseSheet {...{ dose, patientId, professionalMode }} />, 'sheet')) ?? false;

/** Nobody is vaccinated before birth; older cards aren't copied. */
const firstDay = (dateOfBirth: string | null | undefined): string =>
  dateOfBirth && dateOfBirth > '1990-01-01' ? dateOfBirth : '1990-01-01';

const explain = refusalSentences({
  DOSE_ALREADY_RECORDED: ['Cette dose est déjà enregistrée.', 'This dose is already recorded.'],
});

function RecordDoseSheet({ dose, patientId, professionalMode }: RecordDoseSheetProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const plan = vaccinationPlanProvider(patientId);
  const [range] = useState(() => ({
    first: firstDay(holders.getQueryData(plan.queryKey)?.date_of_birth),
    last: formatIsoDate(new Date()),
  }));
  const [givenOn, setGivenOn] = useState(range.last);
  const [lot, setLot] = useState('');
  const [center, setCenter] = useState('');
  const [givenBy, setGivenBy] = useState('');
  const [recordVaccinationDose] = useState(() =>
    createOnce({
      holders,
      list: plan,
      rowsOf: ({ doses }) => doses,
      isSame: (row, sent: VaccinationParams) =>
        row.vaccine_code === sent.p_vaccine_code &&
        row.dose_number === sent.p_dose_number &&
        row.given?.on === sent.p_administered_on &&
        row.given.lot === sent.p_lot &&
        row.given.center === sent.p_center,
      create: (sent) => callAppRpc('record_vaccination', sent),
    }),
  );
  return (
    <SavingDialog
      title={doseTitle(pickLocalized, dose)}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      disabled={givenOn === '' || dayProblem(givenOn, range) !== null}
      explain={explain}
      save={async () => {
        try {
          await recordVaccinationDose({
            p_patient: patientId,
            p_vaccine_code: dose.vaccine_code,
            p_dose_number: dose.dose_number,
            p_administered_on: givenOn,
            p_lot: lot.trim() || null,
            p_center: center.trim() || null,
            p_administered_by_name: givenBy.trim() || null,
          });
        } finally {
          // A refusal may mean that somebody else has recorded it.
          void holders.invalidateQueries(plan);
        }
      }}
    >
      {!professionalMode && (
        <Muted>
          {pickLocalized(
            "Recopiez le carnet de vaccination : la dose sera marquée « déclarée » jusqu'à sa confirmation par un professionnel.",
            'Copy from the vaccination card: the dose is marked “declared” until a professional confirms it.',
          )}
        </Muted>
      )}
      <DateField
        label={pickLocalized("Date d'administration", 'Date given')}
        required
        min={range.first}
        max={range.last}
        defaultValue={givenOn}
        onChange={setGivenOn}
      />
      <TextField
        label={pickLocalized('Lot du vaccin (facultatif)', 'Vaccine lot (optional)')}
        value={lot}
        onChange={setLot}
      />
      <TextField
        label={pickLocalized('Centre de vaccination', 'Vaccination centre')}
        value={center}
        onChange={setCenter}
      />
      {!professionalMode && (
        <TextField
          label={pickLocalized('Administré par (facultatif)', 'Given by (optional)')}
          value={givenBy}
          onChange={setGivenBy}
        />
      )}
    </SavingDialog>
  );
}
