import { paymentProcedures } from './procedures';
import { seedPayments } from './seeds';
import { paymentViews } from './views';

export const payments = {
  procedures: [paymentProcedures],
  views: [paymentViews],
  seeds: [seedPayments],
};
