import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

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
  route('/pro/read-card', () => cardReader({}), '/pro'),
];
