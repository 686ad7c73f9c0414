import { lazyPage } from '../../core/navigation/lazy_page';

/** The dashboard of professionals and organisations: most people who open the home page are patients. */
export const professionalHome = lazyPage(
  async () => (await import('./professional_dashboard')).ProfessionalDashboard,
);
