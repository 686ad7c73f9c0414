import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { DeferralParams, VaccinationDoseRow } from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce } from '../../../core/backend/create_once';
import { pushView } from '../../../core/navigation/page_stack';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { DateField } from '../../../core/ui/fields/date_field';
import { dayProblem } from '../../../core/ui/fields/date_range';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { TextField } from '../../../core/ui/fields/text_field';
import { vaccinationPlanProvider } from './vaccination_plan';

interface DeferralSheetProps {
  dose: VaccinationDoseRow;
  patientId: string;
}

/** Lets a professional say why a dose isn't given, or not yet; answers whether that has been recorded. */
export const openDeferralSheet = async (dose: VaccinationDoseRow, patientId: string): Promise<boolean> =>
  (await pushView<true>(<DeferralSheet dose={dose} patientId={patientId} />, 'sheet')) ?? false;

const daysFromNow = (days: number): string => {
  const now = new Date();
  return formatIsoDate(new Date(now.getFullYear(), now.getMonth(), now.getDate() + days));
};

function DeferralSheet({ dose, patientId }: DeferralSheetProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [range] = useState(() => ({ first: daysFromNow(0), last: daysFromNow(3650) }));
  const [kind, setKind] = useState<DeferralParams['p_kind']>('DEFERRAL');
  const [reason, setReason] = useState('');
  const [until, setUntil] = useState(() => daysFromNow(30));
  const plan = vaccinationPlanProvider(patientId);
  const [recordVaccinationDeferral] = useState(() =>
    createOnce({
      holders,
      list: plan,
      rowsOf: ({ doses }) => doses,
      isSame: (row, sent: DeferralParams) =>
        row.vaccine_code === sent.p_vaccine_code &&
        row.dose_number === sent.p_dose_number &&
        row.deferral?.kind === sent.p_kind &&
        row.deferral.reason === sent.p_reason &&
        row.deferral.until === sent.p_until,
      create: (sent) => callAppRpc('record_vaccination_deferral', sent),
    }),
  );
  const isDeferral = kind === 'DEFERRAL';
  return (
    <SavingDialog
      title={pickLocalized(
        'Report ou contre-indication documenté',
        'Documented deferral or contraindication',
      )}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      disabled={isDeferral && (until === '' || dayProblem(until, range) !== null)}
      save={async () => {
        await recordVaccinationDeferral({
          p_patient: patientId,
          p_vaccine_code: dose.vaccine_code,
          p_dose_number: dose.dose_number,
          p_kind: kind,
          p_reason: reason.trim(),
          p_until: isDeferral ? until : null,
        });
        void holders.invalidateQueries(plan);
      }}
    >
      <SegmentedChoice
        label={pickLocalized('Report ou contre-indication', 'Deferral or contraindication')}
        options={[
          { value: 'DEFERRAL', label: pickLocalized('Report', 'Deferral') },
          { value: 'CONTRAINDICATION', label: pickLocalized('Contre-indication', 'Contraindication') },
        ]}
        value={kind}
        onChange={setKind}
      />
      <TextField
        label={pickLocalized('Motif', 'Reason')}
        maxLength={500}
        value={reason}
        onChange={setReason}
      />
      {isDeferral && (
        <DateField
          label={pickLocalized("Reporté jusqu'au", 'Deferred until')}
          required
          min={range.first}
          max={range.last}
          defaultValue={until}
          onChange={setUntil}
        />
      )}
    </SavingDialog>
  );
}
