import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const billing = lazyPage(
  async () => (await import('./subscription_and_receipts_page')).SubscriptionAndReceiptsPage,
);
const receipt = lazyPage(async () => (await import('./receipt_view')).ReceiptView);

export const paymentsRoutes: Route[] = [
  comingLater('/payments/kelapo', 'Dossier de paiement', 'Payee dossier'),
  comingLater('/payments/balance', 'Mon solde', 'My balance'),
  route('/billing', () => billing({})),
  route('/billing/receipts/:id', ({ params }) => receipt({ receiptId: params.id }), '/billing'),
];
