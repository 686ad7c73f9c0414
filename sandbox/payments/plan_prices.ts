import { accountKindPlanCodes } from '../../contract/payments';
import type { World } from '../engine/world';
import type { SubscriptionPlan } from './tables';

/** What can be subscribed to, and for how much a month. */
export function seedPlans({ tables }: World): void {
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
  plan(accountKindPlanCodes.PATIENT, 'PATIENT', 150, 'Patient', 'Patient');
  plan(accountKindPlanCodes.DOCTOR, 'DOCTOR', 1500, 'Médecin', 'Doctor');
  plan(accountKindPlanCodes.NURSE, 'NURSE', 500, 'Infirmier', 'Nurse');
  plan(accountKindPlanCodes.MIDWIFE, 'MIDWIFE', 500, 'Sage-femme', 'Midwife');
  plan(accountKindPlanCodes.PARAMEDIC, 'PARAMEDIC', 300, 'Ambulancier', 'Paramedic');
  plan(accountKindPlanCodes.HOSPITAL, 'HOSPITAL', 12000, 'Établissement de santé', 'Health facility');
  plan(accountKindPlanCodes.PHARMACY, 'PHARMACY', 4000, 'Pharmacie', 'Pharmacy');
  plan(accountKindPlanCodes.LABORATORY, 'LABORATORY', 4000, 'Laboratoire', 'Laboratory');
  plan(accountKindPlanCodes.AMBULANCE, 'AMBULANCE', 2500, "Service d'ambulances", 'Ambulance service');
  plan(accountKindPlanCodes.INSURANCE, 'INSURANCE', 10000, 'Assurance ou mutuelle', 'Insurer or mutual');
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
}
