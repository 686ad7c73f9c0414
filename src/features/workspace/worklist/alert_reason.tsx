import { useQuery } from '@tanstack/react-query';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import type { WorklistItem } from '../../../core/account/professional_worklist';
import { usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { alertCenterProvider } from '../tasks/clinical_alerts';
import { CorrectedSince } from '../tasks/corrected_since';
import { OpenRecordButton } from '../tasks/open_record_button';
import { transferProvider } from './transfer_brief';

/**
 * What has raised an alert stands in the alert centre; a side effect is told in the patient's own words, and a pharmacy
 * names the medicine that it hasn't got.
 */
function reasonOf({ itemId, detail }: WorklistItem, alerts: readonly ClinicalAlertRow[] = []): string | null {
  const reason = alerts.find(({ id }) => id === itemId)?.why ?? detail.description ?? detail.medication;
  return typeof reason === 'string' ? reason.replaceAll(' :', '\u00a0:') : null;
}

export function useAlertReason(item: WorklistItem): string | null {
  const isTransfer = item.kind === 'TRANSFER_REQUEST';
  const transfer = useQuery({ ...transferProvider(item), enabled: isTransfer });
  const { data: alerts } = useQuery(alertCenterProvider);
  return isTransfer ? (transfer.data?.reason ?? null) : reasonOf(item, alerts);
}

/** What somebody must know before she says that she has seen it: whom it is about, and why. */
export function AboutAlert({ item }: { item: WorklistItem }) {
  const pickLocalized = usePickLocalized();
  const { patientId, patientLabel } = item;
  return (
    <>
      <AsyncContent of={useQuery(alertCenterProvider)}>
        {(alerts) => <p>{labelled(pickLocalized, patientLabel, reasonOf(item, alerts))}</p>}
      </AsyncContent>
      {item.kind === 'CRITICAL_LAB_RESULT' && <CorrectedSince alertId={item.itemId} patientId={patientId} />}
      {patientId && <OpenRecordButton patientId={patientId} name={patientLabel} />}
      {item.kind === 'ADVERSE_EVENT' && (
        <p>
          {pickLocalized(
            'Ce que vous écrivez ici est aussi envoyé au patient.',
            'What you write here is also sent to the patient.',
          )}
        </p>
      )}
    </>
  );
}
