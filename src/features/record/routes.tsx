import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const myMedicalRecord = lazyPage(
  async () => (await import('./overview/my_medical_record_screen')).MyMedicalRecordScreen,
);

const timeline = lazyPage(async () => (await import('./timeline/timeline_page')).TimelinePage);

const medicalCard = lazyPage(async () => (await import('./card/medical_card_page')).MedicalCardPage);
const cardReader = lazyPage(async () => (await import('./card/card_reader_page')).CardReaderPage);

export const recordRoutes: Route[] = [
  route('/records', () => myMedicalRecord({})),
  route('/records/timeline', () => timeline({}), '/records'),
  route('/records/card', () => medicalCard({}), '/records'),
  comingLater('/photos', 'Photos médicales', 'Medical photos'),
  comingLater('/photos/:id', 'Photo médicale', 'Medical photo', '/photos'),
  route('/pro/read-card', () => cardReader({}), '/pro'),
  comingLater('/pro/photos', 'Photos à examiner', 'Photos to review', '/pro'),
  comingLater('/pro/photos/:id', 'Photo médicale', 'Medical photo', '/pro/photos'),
];
