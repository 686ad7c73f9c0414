import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const coverageRoutes: Route[] = [
  comingLater('/coverage', 'Couverture santé', 'Health coverage'),
  comingLater('/my-coverage', 'Ma couverture', 'My coverage'),
  comingLater('/employer', 'Espace employeur', 'Employer space'),
  comingLater('/insurance', 'Assurance', 'Insurance'),
  comingLater('/insurance/catalog', 'Assureurs et mutuelles', 'Insurers and mutuals', '/insurance'),
  comingLater('/insurance/catalog/:org', 'Offres', 'Offers', '/insurance/catalog'),
  comingLater('/insurer', 'Espace assureur', 'Insurer space'),
];
