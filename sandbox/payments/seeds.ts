import { seedUserId } from '../account/seeds';
import type { AccountKind } from '../account/tables';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { issueReceipt } from './receipts';
import type { SubscriptionPlan } from './tables';

/** What can be paid for, and who has paid. */
export function seedPayments({ tables, clock }: World): void {
  const plan = (
    id: string,
    kind: SubscriptionPlan['kind'],
    priceMinor: number,
    nameFr: string,
    nameEn: string,
    more: Partial<SubscriptionPlan> = {},
  ) =>
    tables.subscriptionPlans.insert({
      currency: 'USD',
      revenueClass: 'TUVELA_REVENUE',
      active: true,
      ...more,
      id,
      kind,
      priceMinor,
      nameFr,
      nameEn,
    });
  plan('PATIENT_BASIC_USD', 'PATIENT', 150, 'Patient', 'Patient');
  plan('DOCTOR_USD', 'DOCTOR', 1500, 'Médecin', 'Doctor');
  plan('NURSE_USD', 'NURSE', 500, 'Infirmier', 'Nurse');
  plan('MIDWIFE_USD', 'MIDWIFE', 500, 'Sage-femme', 'Midwife');
  plan('PARAMEDIC_USD', 'PARAMEDIC', 300, 'Ambulancier', 'Paramedic');
  plan('FACILITY_USD', 'HOSPITAL', 12000, 'Établissement de santé', 'Health facility');
  plan('PHARMACY_USD', 'PHARMACY', 4000, 'Pharmacie', 'Pharmacy');
  plan('LABORATORY_USD', 'LABORATORY', 4000, 'Laboratoire', 'Laboratory');
  plan('AMBULANCE_USD', 'AMBULANCE', 2500, "Service d'ambulances", 'Ambulance service');
  plan('INSURANCE_USD', 'INSURANCE', 10000, 'Assurance ou mutuelle', 'Insurer or mutual');
  plan('PATIENT_START_CDF', 'PATIENT', 200000, 'Patient (lancement)', 'Patient (launch)', {
    currency: 'CDF',
    active: false,
  });
  const earnedByDoctors = { revenueClass: 'PROVIDER_REVENUE' } as const;
  plan(
    'PRIVATE_DOCTOR_USD',
    'PRIVATE_DOCTOR',
    2500,
    'Suivi par un médecin privé',
    'Follow-up by a private doctor',
    earnedByDoctors,
  );
  plan(
    'PRIVATE_DOCTOR_LIGHT_USD',
    'PRIVATE_DOCTOR',
    1000,
    'Avis d’un médecin privé',
    'Opinion of a private doctor',
    earnedByDoctors,
  );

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
