import type { AccountKind } from '../../contract/account';
import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { issueReceipt } from './receipts';

/** Who has paid for what. */
export function seedPayments({ tables, clock }: World): void {
  const subscription = (
    kind: AccountKind,
    planCode: string,
    daysLeft: number,
    months: number,
    payeeUserId: string | null = null,
  ) => {
    const { id } = tables.subscriptions.insert({
      id: seedId(`subscription ${kind} ${planCode}`),
      userId: seedUserId(kind),
      organisationId:
        tables.organisations.find(({ ownerUserId }) => ownerUserId === seedUserId(kind))?.id ?? null,
      planCode,
      payeeUserId,
      followRequestId: null,
      subscribedAt: clock.now({ days: daysLeft - 30 * months }),
      paidUntil: clock.now({ days: daysLeft }),
      autoRenew: false,
    });
    const { priceMinor, currency } = tables.subscriptionPlans.mustGet(planCode);
    for (let month = months; month > 0; month -= 1) {
      issueReceipt(tables, {
        id: seedId(`receipt ${kind} ${planCode} ${month}`),
        subscriptionId: id,
        amountMinor: priceMinor,
        currency,
        method: month % 2 === 0 ? 'CASH' : null,
        provider: month % 2 === 0 ? 'MANUAL' : 'KELAPO',
        providerReference: seedId(`payment ${id} ${month}`).slice(0, 8).toUpperCase(),
        issuedAt: clock.now({ days: daysLeft - 30 * month }),
      });
    }
  };
  subscription('PATIENT', 'PATIENT_BASIC_USD', 12, 5);
  subscription('DOCTOR', 'DOCTOR_USD', 21, 2);
  subscription('HOSPITAL', 'FACILITY_USD', 5, 4);
  subscription('MIDWIFE', 'MIDWIFE_USD', -3, 5);
  // A follow that has ended, and whose doctor hasn't been handed everything yet.
  subscription('PARAMEDIC', 'PRIVATE_DOCTOR_USD', -40, 2, seedUserId('DOCTOR'));
  tables.payouts.insert({
    id: seedId('payout DOCTOR'),
    payeeUserId: seedUserId('DOCTOR'),
    amountMinor: 2500,
    currency: 'USD',
    method: 'MOBILE_MONEY',
    status: 'PAID',
    preparedAt: clock.now({ days: -62 }),
    decidedAt: clock.now({ days: -60 }),
  });
}
