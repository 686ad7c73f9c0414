import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const pharmacyRoutes: Route[] = [
  comingLater('/medications', 'Suivi de cure', 'Treatment follow-up'),
  comingLater('/prescriptions', 'Ordonnances', 'Prescriptions'),
  comingLater('/pro/pharmacy/:org', 'Pharmacie', 'Pharmacy', '/pro'),
  comingLater('/pro/patients/:id/prescribe', 'Prescrire', 'Prescribe', '/pro/patients/:id'),
];
