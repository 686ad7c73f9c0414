import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const medicalPhotos = lazyPage(async () => (await import('./medical_photos_page')).MedicalPhotosPage);
const photosToReview = lazyPage(async () => (await import('./photos_to_review_page')).PhotosToReviewPage);
const photoCase = lazyPage(async () => (await import('./photo_case_page')).PhotoCasePage);

export const photosRoutes: Route[] = [
  route('/photos', () => medicalPhotos({})),
  route('/photos/:id', ({ params }) => photoCase({ caseId: params.id }), '/photos'),
  route('/pro/photos', () => photosToReview({}), '/pro'),
  route('/pro/photos/:id', ({ params }) => photoCase({ caseId: params.id, isReviewer: true }), '/pro/photos'),
];
