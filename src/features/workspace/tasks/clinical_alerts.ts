import { type QueryClient, type QueryKey, queryOptions } from '@tanstack/react-query';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { professionalWorklistProvider } from '../../../core/account/professional_worklist';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { showMessageSnack } from '../../../core/navigation/snack';
import { sharedWork } from '../../../core/state/shared_work';
import { pickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';

/** The alerts of all patients that nobody has acknowledged yet. */
export const alertCenterProvider = queryOptions({
  queryKey: ['my_alert_center'],
  queryFn: async () => (await callAppRpc('my_alert_center')) ?? [],
  ...sharedWork,
});

export const isGrave = ({ severity }: Pick<ClinicalAlertRow, 'severity'>): boolean =>
  ['URGENT', 'CRITICAL', 'critical'].includes(severity);

export const alertTone = (alert: ClinicalAlertRow): Tone => (isGrave(alert) ? 'red' : 'orange');

const showingAlerts: QueryKey[] = [
  alertCenterProvider.queryKey,
  professionalWorklistProvider.queryKey,
  ['patient_measurement_alerts'],
  ['measurement_summary'],
];

/** For every list that shows them, and the patient's own page. */
export function rereadAlerts(holders: QueryClient): void {
  for (const queryKey of showingAlerts) void holders.invalidateQueries({ queryKey });
}

/** An alert that somebody has seen leaves every list, and she hears why. */
export function finishAlert(holders: QueryClient): void {
  rereadAlerts(holders);
  showMessageSnack(pickLocalized('Pris en compte.', 'Acknowledged.'));
}

function sendAcknowledgement(alert: ClinicalAlertRow, note: string): Promise<unknown> {
  const seen = { p_alert: alert.id, p_note: note };
  switch (alert.kind) {
    case 'MEASUREMENT':
      return callAppRpc('acknowledge_measurement_alert', { ...seen, p_resolve: false });
    case 'ADHERENCE':
      return callAppRpc('acknowledge_adherence_alert', seen);
    case 'CRITICAL_RESULT':
      return callAppRpc('acknowledge_critical_result', seen);
    default:
      return callAppRpc('acknowledge_clinical_alert', { ...seen, p_resolve: false });
  }
}

/** Says that somebody has seen an alert; what has raised it may go on. */
export const acknowledgeAlert = (alert: ClinicalAlertRow, holders: QueryClient): void =>
  void promptText({
    keptAs: `alert ${alert.id}`,
    title: pickLocalized('Prise en compte', 'Acknowledge'),
    about: [alert.patient, alert.why].filter(Boolean).join('\u00a0: '),
    label: pickLocalized('Note (facultative)', 'Note (optional)'),
    async send(note) {
      await sendAcknowledgement(alert, note);
      finishAlert(holders);
    },
  });
