import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const teleconsultation = lazyPage(async () => (await import('./teleconsultation_page')).TeleconsultationPage);
const reportEditor = lazyPage(
  async () => (await import('./reports/consultation_report_editor')).ConsultationReportEditor,
);
const myReports = lazyPage(async () => (await import('./reports/my_reports_page')).MyReportsPage);
const transcript = lazyPage(
  async () => (await import('./documents/transcript_page')).ConsultationTranscriptPage,
);
const report = lazyPage(async () => (await import('./documents/report_page')).ConsultationReportPage);
const consultations = lazyPage(
  async () => (await import('./sharing/consultations_hub_page')).ConsultationsHubPage,
);
const accessLog = lazyPage(async () => (await import('./sharing/access_log_page')).AccessLogPage);

export const teleconsultationRoutes: Route[] = [
  route('/teleconsult/:id', ({ params }) => teleconsultation({ appointmentId: params.id })),
  route(
    '/teleconsult/:id/report',
    ({ params }) => reportEditor({ appointmentId: params.id }),
    '/teleconsult/:id',
  ),
  route('/pro-reports', () => myReports({})),
  route(
    '/records/consultations',
    ({ query }) => consultations({ patientId: query.get('patient') }),
    '/records',
  ),
  route(
    '/records/consultations/transcript/:id',
    ({ params, query }) =>
      // The strip names a child to her family.
      transcript({ transcriptId: params.id, patientId: query.has('acting') ? null : query.get('patient') }),
    '/records/consultations',
  ),
  route(
    '/records/consultations/report/:id',
    ({ params }) => report({ reportId: params.id }),
    '/records/consultations',
  ),
  route(
    '/records/consultations/history',
    ({ query }) => accessLog({ patientId: query.get('patient') }),
    '/records/consultations',
  ),
];
