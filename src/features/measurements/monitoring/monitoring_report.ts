import { callAppRpc } from '../../../core/backend/backend';
import type { Wording } from '../../../core/text/wording';
import { lastThirtyDays } from './follow_up_summary';

/** Has the readings of the last 30 days written up in the patient's record, and answers what to say then. */
export async function generateMonitoringReport(patientId: string): Promise<Wording> {
  await callAppRpc('generate_monitoring_report', { p_patient: patientId, ...lastThirtyDays() });
  return [
    'Rapport de surveillance (30 jours) enregistré dans le dossier.',
    'Monitoring report (30 days) saved in the record.',
  ];
}
