import type { AppProcedures, ParamsOf } from '../../../../contract/backend';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import { showMessageSnack } from '../../../core/navigation/snack';
import { pickLocalized } from '../../../core/text/language';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { lastThirtyDays } from './follow_up_summary';

/** Where the report then stands, also on a page below. */
const holdersOfRecord: readonly unknown[] = ['my_medical_documents', 'patient_timeline'];

/** Has the readings of a time written up in the patient's record, for her and her care team. */
export async function writeMonitoringReport(
  asked: ParamsOf<AppProcedures['generate_monitoring_report']>,
): Promise<void> {
  await callAppRpc('generate_monitoring_report', asked);
  void currentHolders().invalidateQueries({
    predicate: ({ queryKey: [name] }) => holdersOfRecord.includes(name),
  });
}

/** The same for the last 30 days, once a professional has read whose record it goes into. */
export async function generateMonitoringReport({ patientId, label }: { patientId: string; label: string }) {
  const isWritten = await confirmAction({
    title: pickLocalized('Rapport de surveillance', 'Monitoring report'),
    text: [label, pickLocalized('30 derniers jours', 'Last 30 days')].filter(Boolean).join(' · '),
    confirmLabel: pickLocalized('Enregistrer', 'Save'),
    act: () => writeMonitoringReport({ p_patient: patientId, ...lastThirtyDays() }),
  });
  if (!isWritten) return;
  showMessageSnack(
    pickLocalized(
      'Rapport de surveillance (30 jours) enregistré dans le dossier.',
      'Monitoring report (30 days) saved in the record.',
    ),
  );
}
