import type { ExportRow, FacilityExportRow } from '../../../../contract/facility/exports';
import { showMessageSnack } from '../../../core/navigation/snack';
import { buildReportPdf } from '../../../core/pdf/report_pdf';
import { copySheet } from '../../../core/platform/clipboard';
import { currentLanguage, pickLocalized } from '../../../core/text/language';
import { formatIn } from '../../../core/text/use_format';
import { handOutFile } from '../../../core/ui/dialogs/hand_out_file';
import { exportReport, exportSheet } from './export_document';

/** Has to be called during the tap, also when the document is still being made. */
export async function copyExport(made: Promise<ExportRow>): Promise<void> {
  await copySheet(made.then(exportSheet));
  showMessageSnack(
    pickLocalized('CSV copié : collez-le dans un tableur.', 'CSV copied: paste it into a spreadsheet.'),
  );
}

export async function shareExport(made: ExportRow, line: FacilityExportRow | null): Promise<void> {
  const format = formatIn(currentLanguage());
  const file = await buildReportPdf(exportReport(pickLocalized, format, made, line));
  await handOutFile(`tuvela-${made.kind}-v${made.version}.pdf`, 'application/pdf', file);
}
