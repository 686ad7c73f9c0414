import { showMessageSnack } from '../../../core/navigation/snack';
import { buildReportPdf } from '../../../core/pdf/report_pdf';
import { saveFile } from '../../../core/platform/share_file';
import { currentLanguage, pickLocalized } from '../../../core/text/language';
import { formatIn } from '../../../core/text/use_format';
import { handOutFile } from '../../../core/ui/dialogs/hand_out_file';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { reportDocument, reportText } from './report_outputs';
import { transcriptText } from './transcript_text';

/** Whether the page is still there from which somebody asked for it; she may have signed out since. */
type IsWanted = () => boolean;

/** Puts a text among the phone's downloads and says under which name. */
function saveTextFile(name: string, text: string): void {
  saveFile(new File([text], name, { type: 'text/plain;charset=utf-8' }));
  showMessageSnack(pickLocalized(`Enregistré : ${name}`, `Saved: ${name}`));
}

export async function downloadTranscriptText(transcriptId: string, isWanted: IsWanted): Promise<void> {
  const transcript = await ConsultationRecordsRepository.getTranscript(transcriptId, 'DOWNLOAD');
  if (isWanted())
    saveTextFile(`tuvela-transcription-${transcriptId}.txt`, transcriptText(pickLocalized, transcript));
}

export async function downloadReportText(reportId: string, isWanted: IsWanted): Promise<void> {
  const report = await ConsultationRecordsRepository.getReport(reportId, 'DOWNLOAD');
  if (isWanted()) saveTextFile(`tuvela-rapport-${reportId}.txt`, reportText(pickLocalized, report));
}

export async function shareReportPdf(reportId: string, isWanted: IsWanted): Promise<void> {
  const report = await ConsultationRecordsRepository.getReport(reportId, 'DOWNLOAD');
  const file = await buildReportPdf(reportDocument(pickLocalized, formatIn(currentLanguage()), report));
  if (isWanted()) await handOutFile(`tuvela-compte-rendu-${reportId}.pdf`, 'application/pdf', file);
}
