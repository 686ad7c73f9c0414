import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const myMedicalRecord = lazyPage(
  async () => (await import('./overview/my_medical_record_screen')).MyMedicalRecordScreen,
);

const timeline = lazyPage(async () => (await import('./timeline/timeline_page')).TimelinePage);

export const recordRoutes: Route[] = [
  route('/records', () => myMedicalRecord({})),
  route('/records/timeline', () => timeline({}), '/records'),
  comingLater('/records/card', 'Carte médicale', 'Medical card', '/records'),
  comingLater('/results', 'Résultats', 'Results'),
  comingLater('/photos', 'Photos médicales', 'Medical photos'),
  comingLater('/photos/:id', 'Photo médicale', 'Medical photo', '/photos'),
  comingLater('/pro/read-card', 'Lire une carte', 'Read a card', '/pro'),
  comingLater('/pro/photos', 'Photos à examiner', 'Photos to review', '/pro'),
  comingLater('/pro/photos/:id', 'Photo médicale', 'Medical photo', '/pro/photos'),
];
