import type { AppProcedures, ParamsOf } from '../../../../contract/backend';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import type { Wording } from '../../../core/text/wording';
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

/** The same for the last 30 days; answers what to say then. */
export async function generateMonitoringReport(patientId: string): Promise<Wording> {
  await writeMonitoringReport({ p_patient: patientId, ...lastThirtyDays() });
  return [
    'Rapport de surveillance (30 jours) enregistré dans le dossier.',
    'Monitoring report (30 days) saved in the record.',
  ];
}
