import type { PaymentTables } from '../../contract/payments';
import type { Views } from '../engine/implementation';

export const paymentViews: Views<PaymentTables> = {
  /** Also for visitors: prices are shown before anybody signs up. */
  subscription_plans: (_caller, tables) =>
    tables.subscriptionPlans
      .all()
      .map(({ id, nameFr, nameEn, priceMinor, currency, revenueClass, kind, active }) => ({
        code: id,
        name_fr: nameFr,
        name_en: nameEn,
        price_minor: priceMinor,
        currency,
        revenue_class: revenueClass,
        kind,
        active,
      })),
};
