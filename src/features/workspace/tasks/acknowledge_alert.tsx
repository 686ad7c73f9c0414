import type { QueryClient } from '@tanstack/react-query';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { pickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { finishAlert } from './clinical_alerts';
import { CorrectedSince } from './corrected_since';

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
    about: (
      <>
        <p>{labelled(pickLocalized, alert.patient, alert.why)}</p>
        {alert.kind === 'CRITICAL_RESULT' && (
          <CorrectedSince alertId={alert.id} patientId={alert.patient_id} />
        )}
      </>
    ),
    label: pickLocalized('Note (facultative)', 'Note (optional)'),
    async send(note) {
      await sendAcknowledgement(alert, note);
      finishAlert(holders, { patientId: alert.patient_id, label: alert.patient });
    },
  });
