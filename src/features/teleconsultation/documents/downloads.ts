import { showMessageSnack } from '../../../core/navigation/snack';
import { buildReportPdf } from '../../../core/pdf/report_pdf';
import { saveFile } from '../../../core/platform/share_file';
import { currentLanguage, pickLocalized } from '../../../core/text/language';
import { formatIn } from '../../../core/text/use_format';
import { handOutFile } from '../../../core/ui/dialogs/hand_out_file';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { reportDocument, reportText } from './report_outputs';
import { transcriptText } from './transcript_text';

/** Puts a text among the phone's downloads and says under which name. */
function saveTextFile(name: string, text: string): void {
  saveFile(new File([text], name, { type: 'text/plain;charset=utf-8' }));
  showMessageSnack(pickLocalized(`Enregistré : ${name}`, `Saved: ${name}`));
}

export async function downloadTranscriptText(transcriptId: string): Promise<void> {
  const transcript = await ConsultationRecordsRepository.getTranscript(transcriptId, 'DOWNLOAD');
  saveTextFile(`tuvela-transcription-${transcriptId}.txt`, transcriptText(pickLocalized, transcript));
}

export async function downloadReportText(reportId: string): Promise<void> {
  const report = await ConsultationRecordsRepository.getReport(reportId, 'DOWNLOAD');
  saveTextFile(`tuvela-rapport-${reportId}.txt`, reportText(pickLocalized, report));
}

export async function shareReportPdf(reportId: string): Promise<void> {
  const report = await ConsultationRecordsRepository.getReport(reportId, 'DOWNLOAD');
  const file = await buildReportPdf(reportDocument(pickLocalized, formatIn(currentLanguage()), report));
  await handOutFile(`tuvela-compte-rendu-${reportId}.pdf`, 'application/pdf', file);
}
