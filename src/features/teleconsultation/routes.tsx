import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const teleconsultation = lazyPage(async () => (await import('./teleconsultation_page')).TeleconsultationPage);

export const teleconsultationRoutes: Route[] = [
  route('/teleconsult/:id', ({ params }) => teleconsultation({ appointmentId: params.id })),
  comingLater('/teleconsult/:id/report', 'Compte rendu', 'Report', '/teleconsult/:id'),
  comingLater('/pro-reports', 'Mes rapports', 'My reports'),
  comingLater('/records/consultations', 'Consultations', 'Consultations', '/records'),
  comingLater(
    '/records/consultations/transcript/:id',
    'Transcription',
    'Transcript',
    '/records/consultations',
  ),
  comingLater('/records/consultations/report/:id', 'Compte rendu', 'Report', '/records/consultations'),
];
