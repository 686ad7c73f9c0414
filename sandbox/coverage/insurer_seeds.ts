/*
 * Fills the sandbox world with two insurers and their owner accounts, four insurance plans, a
 * clinic and four coverage agreements. Ids come from seedId applied to a readable text, so other
 * seeds and the tests reach the same rows by repeating that text or through seedInsurers and
 * seedPlans. Local helpers fill in the common columns, and a call states just what differs. The
 * order matters in one place: the clinic is copied from the row of lobiko, which must be there by
 * then. The organisation and user of tosalisana are referred to by id and not created here.
 */
import type { PublishedCoverage, ServiceCategory } from '../../contract/coverage/plans';
import { openAccount, seedUserId } from '../account/seeds';
import { newTotpSecret } from '../engine/auth/totp';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import type { CoverageAgreement, InsurancePlan } from './tables';

/**
 * The text given to seedId is the key: change one and the id changes with it, so every place that
 * spells the same text has to change too.
 */
export const seedInsurers = {
  tosalisana: seedId('organisation INSURANCE'),
  lobiko: seedId('organisation Assurances Lobiko'),
  mokili: seedId('organisation Assurances Mokili'),
  clinicOfLobiko: seedId('organisation Clinique Lobiko'),
};

export const seedPlans = {
  family: seedId('plan Formule famille'),
  single: seedId('plan Formule solo'),
  comfort: seedId('plan Confort'),
  essential: seedId('plan Essentiel'),
};

/**
 * Preauthorization is off unless asked for, so pays('LAB', 80) needs none and
 * pays('HOSPITALIZATION', 90, true) does.
 */
const pays = (category: ServiceCategory, percent: number, preauthorization = false): PublishedCoverage => ({
  category,
  percent,
  preauthorization,
});

/** Two insurers beside the mutual; the second one's account has no second factor, and can publish nothing. */
export function seedInsurersAndPlans(world: World): void {
  const { tables, clock } = world;
  // One moment for accounts' factors, organisations and plans. It lies before the agreements
  // below, which start 200 days ago.
  const createdAt = clock.now({ days: -220 });

  // The factor is stored as already verified, so the account has its second factor without going
  // through enrolment.
  const confirmSignInsOf = (userId: string) =>
    tables.factors.insert({
      id: seedId(`factor ${userId}`),
      userId,
      friendlyName: 'Tuvela',
      secret: newTotpSecret(),
      verified: true,
      createdAt,
      updatedAt: createdAt,
    });
  // Opens the owner's account under an id fixed beforehand, then the organisation that points to
  // it. The owner's id is returned so that the caller can decide whether to add a factor. The
  // registration number ends in the last four digits of the phone: +243820000061 gives ARCA-0061,
  // so two insurers need phones that differ there.
  const insurer = (id: string, name: string, account: string, phone: string, address: string) => {
    const ownerUserId = seedId(`user insurer ${account}`);
    const email = `${account}@tuvela.test`;
    openAccount(world, { email, kind: 'INSURANCE', names: [name], fullName: name }, ownerUserId, phone);
    tables.organisations.insert({
      id,
      ownerUserId,
      type: 'INSURANCE',
      status: 'VERIFIED',
      rejectionReason: null,
      legalName: name,
      registrationNumber: `ARCA-${phone.slice(-4)}`,
      zoneCode: 'CD-KN-GOM',
      address,
      phone,
      details: { claims_contact: phone },
      createdAt,
    });
    return ownerUserId;
  };
  confirmSignInsOf(seedUserId('INSURANCE'));
  // Has to come before the clinic is inserted. The clinic takes over this row's owner, address,
  // phone and VERIFIED status, which makes one account the owner of both; the empty details drop
  // the claims contact.
  confirmSignInsOf(
    insurer(seedInsurers.lobiko, 'Assurances Lobiko', 'lobiko', '+243820000061', '8, avenue de la Justice'),
  );
  // The returned owner id is left unused on purpose of the case above: no factor is inserted for
  // this account, and the invoice test counts on being turned away with it.
  insurer(seedInsurers.mokili, 'Assurances Mokili', 'mokili', '+243820000062', '31, avenue des Aviateurs');

  // The five picked terms must be given, the other columns may be. Coverage is typed apart because
  // callers write it without the excluded flag, which is set here.
  const plan = (
    id: string,
    organisationId: string,
    terms: Pick<InsurancePlan, 'name' | 'premiumMinor' | 'period' | 'waitingDays' | 'maxDependants'> &
      Partial<Omit<InsurancePlan, 'coverage'>> & {
        coverage: PublishedCoverage[];
        excludes?: ServiceCategory[];
      },
  ) => {
    // Categories in excludes become coverage lines too, with nothing paid: IMAGING is stored as
    // percent 0, no preauthorization and excluded true. Formule famille thus ends up with six
    // lines, five covered and one excluded.
    const { coverage, excludes = [], ...more } = terms;
    // The defaults stand before the spread so that terms can replace them; id, organisation and
    // coverage stand after it so that terms cannot.
    tables.insurancePlans.insert({
      description: null,
      paymentTerms: null,
      exclusions: null,
      renewalTerms: null,
      active: true,
      createdAt,
      ...more,
      id,
      organisationId,
      coverage: [
        ...coverage.map((line) => ({ ...line, excluded: false })),
        ...excludes.map((category) => ({ ...pays(category, 0), excluded: true })),
      ],
    });
  };
  plan(seedPlans.family, seedInsurers.tosalisana, {
    name: 'Formule famille',
    description: 'Pour les parents et leurs enfants, dans tous les établissements partenaires.',
    premiumMinor: 1250,
    period: 'MONTHLY',
    waitingDays: 30,
    maxDependants: 5,
    paymentTerms: 'Par Mobile Money, avant le 5 du mois.',
    coverage: [
      pays('CONSULTATION', 80),
      pays('PHARMACY', 70),
      pays('LAB', 80),
      pays('HOSPITALIZATION', 90, true),
      pays('EMERGENCY', 100),
    ],
    excludes: ['IMAGING'],
    exclusions: 'Soins esthétiques, lunettes.',
    renewalTerms: 'Chaque année, sans démarche.',
  });
  plan(seedPlans.single, seedInsurers.tosalisana, {
    name: 'Formule solo',
    premiumMinor: 4800,
    period: 'YEARLY',
    waitingDays: 15,
    maxDependants: 0,
    coverage: [pays('CONSULTATION', 60), pays('EMERGENCY', 80)],
  });
  plan(seedPlans.comfort, seedInsurers.lobiko, {
    name: 'Confort',
    description: 'Consultations, analyses et hospitalisation en chambre individuelle.',
    premiumMinor: 9000,
    period: 'QUARTERLY',
    waitingDays: 0,
    maxDependants: 3,
    coverage: [
      pays('CONSULTATION', 100),
      pays('TELECONSULTATION', 100),
      pays('LAB', 90),
      pays('IMAGING', 80, true),
      pays('HOSPITALIZATION', 80, true),
    ],
  });
  plan(seedPlans.essential, seedInsurers.mokili, {
    name: 'Essentiel',
    premiumMinor: 700,
    period: 'MONTHLY',
    waitingDays: 60,
    maxDependants: 2,
    coverage: [pays('CONSULTATION', 50), pays('HOSPITALIZATION', 70, true)],
  });

  // Who speaks for two organisations.
  tables.organisations.insert({
    ...tables.organisations.mustGet(seedInsurers.lobiko),
    id: seedInsurers.clinicOfLobiko,
    type: 'CLINIC',
    legalName: 'Clinique Lobiko',
    registrationNumber: 'MSP-KIN-0733',
    details: {},
  });

  // Writes an agreement in force for 200 days with no end, proposed by the provider. Whatever is
  // in more is spread last and replaces these defaults, events included. The id is made from
  // insurer and provider, so a second agreement between the same two would get the same id.
  const agreement = (
    insurerId: string,
    provider: string,
    services: string[],
    more: Partial<CoverageAgreement> = {},
  ) => {
    // The provider is named by the end of its seed text: HOSPITAL gives the id that the invoice
    // seeds use for their provider.
    const providerId = seedId(`organisation ${provider}`);
    tables.coverageAgreements.insert({
      id: seedId(`agreement ${insurerId} ${provider}`),
      insurerId,
      providerId,
      proposedBy: providerId,
      status: 'ACTIVE',
      services,
      tariffs: [],
      preauthorisationRules: '',
      billingTerms: 'Une facture par assuré, avec la référence de la vérification.',
      invoiceDeadlineDays: 30,
      paymentTermsDays: 30,
      disputeProcedure: '',
      renewalTerms: '',
      startsOn: clock.today({ days: -200 }),
      endsOn: null,
      pauses: [],
      endReason: null,
      events: [{ at: clock.now({ days: -200 }), action: 'ACTIVE', by: seedUserId('INSURANCE') }],
      ...more,
    });
  };
  agreement(seedInsurers.tosalisana, 'HOSPITAL', ['Consultations', 'Hospitalisation', 'Urgences'], {
    tariffs: [{ code: 'C1', label: 'Consultation', price_minor: 1500 }],
    preauthorisationRules: "Avant toute hospitalisation, sauf en cas d'urgence.",
  });
  agreement(seedInsurers.tosalisana, 'PHARMACY', ['Médicaments']);
  agreement(seedInsurers.lobiko, 'HOSPITAL', ['Consultations', 'Hospitalisation']);
  // Status, start and events have to change together here, or a mere proposal would carry the
  // default start and an ACTIVE event.
  agreement(seedInsurers.tosalisana, 'AMBULANCE', ['Transport'], {
    status: 'PROPOSED',
    startsOn: clock.today({ days: -2 }),
    events: [{ at: clock.now({ days: -2 }), action: 'PROPOSED', by: seedUserId('AMBULANCE') }],
  });
}
