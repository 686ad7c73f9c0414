import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const chooseDoctor = lazyPage(async () => (await import('./choose_doctor_page')).ChooseDoctorPage);
const followRequests = lazyPage(async () => (await import('./follow_requests_screen')).FollowRequestsScreen);

export const careTeamRoutes: Route[] = [
  route('/choose-doctor', () => chooseDoctor({})),
  route('/pro-follow-requests', () => followRequests({})),
];
