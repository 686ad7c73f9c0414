import IcOutlineVisibility from '~icons/ic/outline-visibility';
import IcRoundBlock from '~icons/ic/round-block';
import type { ItemAccessRow } from '../../../../contract/teleconsultation/shares';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { ScreenRecordingGuard } from '../../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useReadAtOpening } from '../../../core/ui/pages/use_read_at_opening';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { PatientOfLink } from '../patient_of_link';
import { RefusableContent } from '../refusable_content';
import { accessActionLabel } from './access_log';

/** Who has looked at somebody's transcripts and reports, or tried to. */
export function AccessLogPage({ patientId }: { patientId: string | null }) {
  const pickLocalized = usePickLocalized();
  const title = pickLocalized('Qui a consulté quoi', 'Who viewed what');
  return (
    <ScreenRecordingGuard>
      <PatientOfLink patientId={patientId} title={title}>
        {(shown) => <AccessLog title={title} patientId={shown} />}
      </PatientOfLink>
    </ScreenRecordingGuard>
  );
}

function AccessLog({ title, patientId }: { title: string; patientId: string }) {
  const pickLocalized = usePickLocalized();
  const log = useReadAtOpening('item_access_history', () =>
    ConsultationRecordsRepository.itemAccessHistory(patientId),
  );
  return (
    <SimplePage title={title} extra={<ActingForBanner patientId={patientId} />}>
      <RefusableContent
        of={log}
        isEmpty={(lines) => lines.length === 0}
        empty={pickLocalized('Aucun accès enregistré pour le moment.', 'No access recorded yet.')}
      >
        {(lines) => (
          <Card>
            {lines.map((line, index) => (
              <AccessRow key={index} line={line} />
            ))}
          </Card>
        )}
      </RefusableContent>
    </SimplePage>
  );
}

function AccessRow({ line: { who, is_me, action, outcome, at } }: { line: ItemAccessRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const isDenied = outcome === 'DENIED';
  return (
    <ListRow
      leading={isDenied ? <IcRoundBlock /> : <IcOutlineVisibility />}
      title={`${is_me ? pickLocalized('Vous', 'You') : who} — ${accessActionLabel(pickLocalized, action)}`}
      subtitle={format.dateTime(at)}
      trailing={isDenied && <StatusChip tone="red" label={pickLocalized('refusé', 'refused')} />}
    />
  );
}
