import { lazyPage } from '../../../core/navigation/lazy_page';

/** Whoever only reads invoices does without the form. */
export const newInvoice = lazyPage(async () => (await import('./new_invoice_page')).NewInvoicePage);
