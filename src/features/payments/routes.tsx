import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const billing = lazyPage(
  async () => (await import('./subscription_and_receipts_page')).SubscriptionAndReceiptsPage,
);
const receipt = lazyPage(async () => (await import('./receipt_view')).ReceiptView);

const balance = lazyPage(async () => (await import('./payee/provider_balance_page')).ProviderBalancePage);
const dossier = lazyPage(async () => (await import('./payee/payee_dossier_page')).PayeeDossierPage);

export const paymentsRoutes: Route[] = [
  route('/payments/kelapo', () => dossier({})),
  route('/payments/balance', () => balance({})),
  route('/billing', () => billing({})),
  route('/billing/receipts/:id', ({ params }) => receipt({ receiptId: params.id }), '/billing'),
];
