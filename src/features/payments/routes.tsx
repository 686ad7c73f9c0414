import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const paymentsRoutes: Route[] = [
  comingLater('/payments/kelapo', 'Dossier de paiement', 'Payee dossier'),
  comingLater('/payments/balance', 'Mon solde', 'My balance'),
  comingLater('/billing', 'Paiements', 'Payments'),
  comingLater('/billing/receipts/:id', 'Reçu', 'Receipt', '/billing'),
];
