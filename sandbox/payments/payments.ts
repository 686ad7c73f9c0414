import { endPaymentsForNobody, paymentRequests } from './checkout';
import { paymentDecisions } from './decisions';
import { payeeDecisions } from './payee_decisions';
import { seedPayees } from './payee_seeds';
import { seedPlans } from './plan_prices';
import { paymentProcedures } from './procedures';
import { seedPayments } from './seeds';
import { paymentViews } from './views';

export const payments = {
  procedures: [paymentProcedures],
  requests: [paymentRequests],
  views: [paymentViews],
  decisions: [paymentDecisions, payeeDecisions],
  routines: [endPaymentsForNobody],
  seeds: [seedPlans, seedPayments, seedPayees],
};
