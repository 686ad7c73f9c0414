import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const teleconsultationRoutes: Route[] = [
  comingLater('/teleconsult/:id', 'Téléconsultation', 'Teleconsultation'),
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
