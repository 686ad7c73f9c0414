import { useQueryClient } from '@tanstack/react-query';
import {
  type DeferralParams,
  longestDeferralReason,
  type VaccinationDoseRow,
} from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import { given } from '../../../core/form/answers';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { pushView } from '../../../core/navigation/page_stack';
import { localNow } from '../../../core/state/server_clock';
import { dayFrom, formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { vaccinationPlanProvider } from './vaccination_plan';

interface DeferralSheetProps {
  dose: VaccinationDoseRow;
  patientId: string;
  name: string;
}

/** Lets a professional say why a dose isn't given, or not yet; answers whether that has been recorded. */
export const openDeferralSheet = async (deferred: DeferralSheetProps): Promise<boolean> =>
  (await pushView<true>(<DeferralSheet {...deferred} />, 'sheet')) ?? false;

const daysAfter = (today: Date, days: number): string => formatIsoDate(dayFrom(today, days));

const kindQuestion = [
  {
    kind: 'select',
    look: 'segments',
    name: 'kind',
    label: ['Report ou contre-indication', 'Deferral or contraindication'],
    options: {
      DEFERRAL: ['Report', 'Deferral'],
      CONTRAINDICATION: ['Contre-indication', 'Contraindication'],
    },
    assumed: 'DEFERRAL',
  },
] as const satisfies Questions;

const questions = [
  ...kindQuestion,
  { kind: 'text', name: 'reason', label: ['Motif', 'Reason'], most: longestDeferralReason },
  {
    kind: 'date',
    name: 'until',
    label: ["Reporté jusqu'au", 'Deferred until'],
    required: true,
    range: (today) => ({ first: formatIsoDate(today), last: daysAfter(today, 3650) }),
    when: given(kindQuestion, ({ kind }) => kind === 'DEFERRAL'),
  },
] as const satisfies Questions;

const isSame = ({ vaccine_code, dose_number, deferral }: VaccinationDoseRow, sent: DeferralParams): boolean =>
  vaccine_code === sent.p_vaccine_code &&
  dose_number === sent.p_dose_number &&
  deferral?.kind === sent.p_kind &&
  deferral.reason === sent.p_reason &&
  deferral.until === sent.p_until;

function DeferralSheet({ dose, patientId, name }: DeferralSheetProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const plan = vaccinationPlanProvider(patientId);
  const recordVaccinationDeferral = (sent: DeferralParams) => callAppRpc('record_vaccination_deferral', sent);
  return (
    <FormDialog
      name="deferral"
      about={`${patientId} ${dose.vaccine_code} ${dose.dose_number}`}
      title={pickLocalized(
        'Report ou contre-indication documenté',
        'Documented deferral or contraindication',
      )}
      subject={name}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      today={{ until: daysAfter(localNow(), 30) }}
      save={async ({ kind, reason, until }, { createOnce }) => {
        await createOnce(
          { list: plan, rowsOf: ({ doses }) => doses, isSame, create: recordVaccinationDeferral },
          {
            p_patient: patientId,
            p_vaccine_code: dose.vaccine_code,
            p_dose_number: dose.dose_number,
            p_kind: kind,
            p_reason: reason,
            p_until: until,
          },
        );
        void holders.invalidateQueries(plan);
      }}
    />
  );
}
