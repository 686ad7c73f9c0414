import { layOutReport } from './report_layout';
import type { ReportContent } from './report_pdf';

self.onmessage = ({ data }: MessageEvent<ReportContent>) =>
  // An error that is only a rejection would never reach the page.
  layOutReport(data).then((file) => self.postMessage(file), reportError);
