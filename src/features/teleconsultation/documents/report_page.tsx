import { useMutation } from '@tanstack/react-query';
import IcOutlinePictureAsPdf from '~icons/ic/outline-picture-as-pdf';
import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import IcRoundCompareArrows from '~icons/ic/round-compare-arrows';
import IcRoundDownload from '~icons/ic/round-download';
import type { ConsultationReportRow } from '../../../../contract/teleconsultation/reports';
import { usePage, useQueryOfPage } from '../../../core/navigation/page_context';
import { isPageOpen, push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { showBackendErrorSnack } from '../../../core/ui/dialogs/backend_error_snack';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ListRow } from '../../../core/ui/lists/list_row';
import { ScreenRecordingGuard } from '../../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useReadAtOpening } from '../../../core/ui/pages/use_read_at_opening';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { RefusableContent } from '../refusable_content';
import { ReportSectionCards } from '../reports/report_section_cards';
import { downloadReportText, shareReportPdf } from './downloads';
import { aiAssistedNote } from './report_outputs';
import { SealStatusCard } from './seal_status_card';

/** What a doctor has signed about a consultation. */
export function ConsultationReportPage({ reportId }: { reportId: string }) {
  const pickLocalized = usePickLocalized();
  const report = useReadAtOpening('get_report', () => ConsultationRecordsRepository.getReport(reportId));
  const page = usePage();
  const output = useMutation({
    mutationFn: (make: typeof shareReportPdf) => make(reportId, () => isPageOpen(page)),
    onError: showBackendErrorSnack,
  });
  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={pickLocalized('Rapport du médecin', "Doctor's report")}
        subtitle={report.data?.patient_name}
        icons={
          <>
            <IconButton
              label="PDF"
              icon={<IcOutlinePictureAsPdf />}
              disabled={output.isPending}
              onPress={() => output.mutate(shareReportPdf)}
            />
            <IconButton
              label={pickLocalized('Télécharger', 'Download')}
              icon={<IcRoundDownload />}
              disabled={output.isPending}
              onPress={() => output.mutate(downloadReportText)}
            />
          </>
        }
      >
        <RefusableContent of={report}>{(read) => <Report report={read} />}</RefusableContent>
      </SimplePage>
    </ScreenRecordingGuard>
  );
}

function Report({ report }: { report: ConsultationReportRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const samePatient = useQueryOfPage();
  const { practitioner, signed_at, intact, ai_assisted, content, transcript_id } = report;
  return (
    <>
      <ListRow
        title={practitioner}
        subtitle={`${pickLocalized('Signé le', 'Signed on')} ${format.date(signed_at)}`}
      />
      <SealStatusCard
        isIntact={intact === true}
        intactText={pickLocalized('Rapport signé, intact.', 'Signed report, intact.')}
      />
      {ai_assisted && (
        <InfoNote icon={<IcRoundAutoAwesome />} tone="purple">
          {aiAssistedNote(pickLocalized)}
        </InfoNote>
      )}
      <ReportSectionCards content={content} />
      {transcript_id && (
        <OutlinedButton
          label={pickLocalized('Comparer avec la transcription', 'Compare with the transcript')}
          icon={<IcRoundCompareArrows />}
          onPress={() => push(`/records/consultations/transcript/${transcript_id}${samePatient}`)}
        />
      )}
    </>
  );
}
