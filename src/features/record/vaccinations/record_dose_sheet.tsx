import { useQueryClient } from '@tanstack/react-query';
import type { VaccinationDoseRow, VaccinationParams } from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { pushView } from '../../../core/navigation/page_stack';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { doseTitle, vaccinationPlanProvider } from './vaccination_plan';

interface RecordDoseSheetProps {
  dose: VaccinationDoseRow;
  patientId: string;
  name: string;
  professionalMode: boolean;
}

/** Answers whether the dose has been recorded. */
export const openRecordDoseSheet = async (given: RecordDoseSheetProps): Promise<boolean> =>
  (await pushView<true>(<RecordDoseSheet {...given} />, 'sheet')) ?? false;

/** Nobody is vaccinated before birth; older cards aren't copied. */
const firstDay = (dateOfBirth: string | null | undefined): string =>
  dateOfBirth && dateOfBirth > '1990-01-01' ? dateOfBirth : '1990-01-01';

const questionsFrom = (first: string, isDeclared: boolean) =>
  [
    {
      kind: 'note',
      text: [
        "Recopiez le carnet de vaccination : la dose sera marquée « déclarée » jusqu'à sa confirmation par un professionnel.",
        'Copy from the vaccination card: the dose is marked “declared” until a professional confirms it.',
      ],
      when: () => isDeclared,
    },
    {
      kind: 'date',
      name: 'givenOn',
      label: ["Date d'administration", 'Date given'],
      required: true,
      range: (today) => ({ first, last: formatIsoDate(today) }),
    },
    { kind: 'text', name: 'lot', label: ['Lot du vaccin (facultatif)', 'Vaccine lot (optional)'] },
    { kind: 'text', name: 'center', label: ['Centre de vaccination', 'Vaccination centre'] },
    {
      kind: 'text',
      name: 'givenBy',
      label: ['Administré par (facultatif)', 'Given by (optional)'],
      when: () => isDeclared,
    },
  ] as const satisfies Questions;

const isSame = ({ vaccine_code, dose_number, given }: VaccinationDoseRow, sent: VaccinationParams): boolean =>
  vaccine_code === sent.p_vaccine_code &&
  dose_number === sent.p_dose_number &&
  given?.on === sent.p_administered_on &&
  given.lot === sent.p_lot &&
  given.center === sent.p_center;

const explain = refusalSentences({
  DOSE_ALREADY_RECORDED: ['Cette dose est déjà enregistrée.', 'This dose is already recorded.'],
});

function RecordDoseSheet({ dose, patientId, name, professionalMode }: RecordDoseSheetProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const plan = vaccinationPlanProvider(patientId);
  const born = holders.getQueryData(plan.queryKey)?.date_of_birth;
  return (
    <FormDialog
      name="vaccination"
      about={`${patientId} ${dose.vaccine_code} ${dose.dose_number}`}
      title={doseTitle(pickLocalized, dose)}
      subject={name}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questionsFrom(firstDay(born), !professionalMode)}
      today={{ givenOn: formatIsoDate(localNow()) }}
      explain={explain}
      save={async ({ givenOn, lot, center, givenBy }, { createOnce }) => {
        const sent: VaccinationParams = {
          p_patient: patientId,
          p_vaccine_code: dose.vaccine_code,
          p_dose_number: dose.dose_number,
          p_administered_on: givenOn,
          p_lot: lot || null,
          p_center: center || null,
          p_administered_by_name: givenBy || null,
        };
        const create = (params: VaccinationParams) => callAppRpc('record_vaccination', params);
        try {
          await createOnce({ list: plan, rowsOf: ({ doses }) => doses, isSame, create }, sent);
        } finally {
          // A refusal may mean that somebody else has recorded it.
          void holders.invalidateQueries(plan);
        }
      }}
    />
  );
}
