import { useKeptAnswers } from '../../../core/form/unsaved_answers';
import { usePickLocalized } from '../../../core/text/language';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { useReadAtOpening } from '../../../core/ui/pages/use_read_at_opening';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { RefusableContent } from '../refusable_content';
import { ReportForm } from './report_form';

/** Where a professional writes and signs the report of one consultation. */
export function ConsultationReportEditor({ appointmentId }: { appointmentId: string }) {
  const pickLocalized = usePickLocalized();
  const keptAs = `report ${appointmentId}`;
  const kept = useKeptAnswers(keptAs);
  const draft = useReadAtOpening('start_report_draft', () =>
    ConsultationRecordsRepository.startReportDraft(appointmentId),
  );
  return (
    <SimplePage title={pickLocalized('Rapport de consultation', 'Consultation report')}>
      <RefusableContent of={draft}>
        {(known) =>
          kept ? (
            <ReportForm
              key={draft.dataUpdatedAt}
              appointmentId={appointmentId}
              draft={known}
              kept={kept}
              keptAs={keptAs}
              readAgain={draft.refetch}
            />
          ) : (
            <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
          )
        }
      </RefusableContent>
    </SimplePage>
  );
}
