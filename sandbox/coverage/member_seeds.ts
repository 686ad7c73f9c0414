import { randomBytes } from 'node:crypto';
import type { EnrolmentStage } from '../../contract/coverage/memberships';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { seedInsurers, seedPlans } from './insurer_seeds';
import type { Membership } from './tables';

/** A member of long standing whom her mutual has told Tuvela of, and who hasn't said so yet. */
export const knownMemberNumber = 'TOS-2019-0417';

/** Somebody in each state that a membership can be in. */
export function seedMembers({ tables, clock }: World): void {
  tables.knownInsuranceMembers.insert({
    organisationId: seedInsurers.tosalisana,
    memberNumber: knownMemberNumber,
    planId: seedPlans.family,
  });

  const member = (
    /** An account's kind, or the name of whoever has none. */
    name: string,
    memberNumber: string,
    planId: string,
    daysAgo: number,
    more: Pick<Membership, 'status'> & Partial<Membership>,
    ...stages: [stage: EnrolmentStage, daysAgo: number, note?: string][]
  ) => {
    const { organisationId, waitingDays } = tables.insurancePlans.mustGet(planId);
    const [lastStage = 'NEW'] = stages.at(-1) ?? [];
    const startedAgo = stages.find(([stage]) => stage === 'ACTIVE')?.[1];
    const { id } = tables.insuranceMemberships.insert({
      organisationId,
      planId,
      patientId: seedId(`patient ${name}`),
      memberNumber,
      isExisting: false,
      form: null,
      policyNumber: startedAgo === undefined ? null : `CT-${memberNumber}`,
      stage: lastStage,
      startDate: startedAgo === undefined ? null : clock.today({ days: -startedAgo }),
      paidFrom: startedAgo === undefined ? null : clock.today({ days: waitingDays - startedAgo }),
      endDate: startedAgo === undefined ? null : clock.today({ days: 364 - startedAgo }),
      pauses: [],
      cardToken: more.status === 'ACTIVE' ? randomBytes(24).toString('base64url') : null,
      ceilings: {},
      createdAt: clock.now({ days: -daysAgo }),
      ...more,
      id: seedId(`membership ${name} ${memberNumber}`),
    });
    for (const [stage, at, note = null] of stages)
      tables.enrolmentEvents.insert({ membershipId: id, stage, note, at: clock.now({ days: -at }) });
    return id;
  };

  member(
    'PATIENT',
    '20731184',
    seedPlans.essential,
    210,
    { status: 'EXPIRED', endDate: clock.today({ days: -100 }) },
    ['NEW', 210],
    ['ACTIVE', 205],
    ['EXPIRED', 100],
  );
  const family = member(
    'PATIENT',
    '48210377',
    seedPlans.family,
    96,
    { status: 'ACTIVE', ceilings: { PHARMACY: 20000, HOSPITALIZATION: 150000 } },
    ['NEW', 96],
    ['DOCUMENTS_REQUESTED', 95, "Carte d'électeur"],
    ['ACTIVE', 92],
  );
  member('PATIENT', '61093825', seedPlans.comfort, 2, { status: 'PENDING_PATIENT_CONSENT' }, ['NEW', 2]);
  const form = { occupation: 'Médecin', employer: 'Hôpital Elikya', dependants: '3', notes: '' };
  member(
    'DOCTOR',
    '37752910',
    seedPlans.family,
    1,
    { status: 'PENDING_ACTIVATION', form: { ...form, phone: '+243810000001' } },
    ['NEW', 1],
  );
  member(
    'NURSE',
    '55820146',
    seedPlans.family,
    150,
    { status: 'SUSPENDED', pauses: [{ from: clock.today({ days: -9 }), until: null }] },
    ['NEW', 150],
    ['ACTIVE', 148],
    ['SUSPENDED', 9, 'Prime de novembre en attente'],
  );
  member(
    'MIDWIFE',
    '19477302',
    seedPlans.single,
    40,
    { status: 'DECLINED' },
    ['NEW', 40],
    ['REFUSED', 38, 'Numéro de téléphone injoignable'],
  );
  member(
    'PARAMEDIC',
    '83316459',
    seedPlans.single,
    30,
    { status: 'CANCELLED' },
    ['NEW', 30],
    ['EXPIRED', 29],
  );
  member(
    'PARAMEDIC',
    'TOS-2017-0093',
    seedPlans.family,
    3,
    { status: 'PENDING_ACTIVATION', isExisting: true },
    ['NEW', 3],
  );

  // A check of their cards gives the verdicts that the others don't.
  const isActive = { status: 'ACTIVE' } as const;
  member('Daniella', '70418825', seedPlans.comfort, 60, isActive, ['NEW', 60], ['ACTIVE', 58]);
  member('Nathan', '52960173', seedPlans.essential, 120, isActive, ['NEW', 120], ['ACTIVE', 118]);
  member(
    'Astrid',
    'TOS-2016-0031',
    seedPlans.family,
    70,
    { status: 'ACTIVE', planId: null, isExisting: true },
    ['NEW', 70],
    ['ACTIVE', 66],
  );

  tables.insuredDependants.insert({
    membershipId: family,
    name: 'Ilunga Nsimba Nathan',
    relationship: 'Enfant',
    status: 'ACTIVE',
  });
  tables.priorAuthorisations.insert({
    membershipId: family,
    category: 'HOSPITALIZATION',
    providerId: seedId('organisation HOSPITAL'),
    status: 'APPROVED',
    validUntil: clock.today({ days: 20 }),
    createdAt: clock.now({ days: -10 }),
  });
  const claim = { membershipId: family, category: 'PHARMACY' } as const;
  tables.insuranceClaims.insert({
    ...claim,
    description: 'Médicaments contre la tension',
    serviceDate: clock.today({ days: -40 }),
    claimedMinor: 2400,
    approvedMinor: 1680,
    status: 'paid',
    createdAt: clock.now({ days: -39 }),
  });
  tables.insuranceClaims.insert({
    ...claim,
    description: 'Antibiotiques de Nathan',
    serviceDate: clock.today({ days: -4 }),
    claimedMinor: 950,
    approvedMinor: null,
    status: 'submitted',
    createdAt: clock.now({ days: -3 }),
  });
  tables.coverageComplaints.insert({
    membershipId: family,
    subject: 'Remboursement en retard',
    message: 'Ma demande de novembre attend toujours.',
    status: 'ANSWERED',
    answer: 'Le paiement est parti ce matin.',
    createdAt: clock.now({ days: -36 }),
  });
  tables.externalCoverages.insert({
    patientId: seedId('patient PATIENT'),
    kind: 'EMPLOYEUR',
    name: 'Caisse des enseignants',
    memberNumber: 'CE-5521',
    validUntil: clock.today({ days: 200 }),
  });
}
