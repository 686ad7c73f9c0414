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
}
