import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const profileTab = lazyPage(async () => (await import('./profile_tab')).ProfileTab);
const personalInformation = lazyPage(
  async () => (await import('./personal_information_page')).PersonalInformationPage,
);

export const profileRoutes: Route[] = [
  route('/profile', () => profileTab({})),
  route('/personal-info', () => personalInformation({}), '/profile'),
];
