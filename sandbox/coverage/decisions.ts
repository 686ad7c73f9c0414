import { type ServiceCategory, serviceCategories } from '../../contract/coverage/plans';
import { roundMinor } from '../../contract/money';
import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { beginMembership, takeStep } from './memberships';
import type { Membership } from './tables';

const categoryField = { category: 'Kind of care, such as PHARMACY' };

function categoryIn({ category = '' }: Record<string, string>): ServiceCategory {
  const written = category.trim().toUpperCase() || 'CONSULTATION';
  const known = serviceCategories.find((each) => each === written);
  if (!known) throw new Refusal('FIELDS_MISSING');
  return known;
}

/** Dollars as they are written, in cents; an empty field is nothing. */
function centsIn(written = ''): number | null {
  if (written.trim() === '') return null;
  const cents = roundMinor(Number(written.replace(',', '.')) * 100);
  if (!(cents >= 0)) throw new Refusal('FIELDS_MISSING');
  return cents;
}

const labelOf = ({ organisations, patients }: Tables, membership: Membership): string =>
  [
    patients.get(membership.patientId)?.fullName,
    organisations.get(membership.organisationId)?.legalName,
    membership.memberNumber,
  ].join(', ');

const membershipsThatAre = (status: Membership['status']) => (tables: Tables) =>
  tables.insuranceMemberships
    .where((membership) => membership.status === status)
    .map((membership) => ({ id: membership.id, label: labelOf(tables, membership) }));

const isOpen = ({ status }: { status: string }) => status === 'submitted' || status === 'under_review';

/** What a facility with which the insurer has an agreement asks beforehand; it waits as long as it has no end. */
function addAuthorisation(
  { tables, clock }: World,
  membershipId: string,
  category: ServiceCategory,
  validUntil: string | null,
): Readonly<Membership> {
  const membership = tables.insuranceMemberships.mustGet(membershipId);
  const agreement = tables.coverageAgreements.find(
    ({ insurerId }) => insurerId === membership.organisationId,
  );
  if (!agreement) throw new Refusal('FIELDS_MISSING');
  tables.priorAuthorisations.insert({
    membershipId,
    category,
    providerId: agreement.providerId,
    status: validUntil === null ? 'PENDING' : 'APPROVED',
    validUntil,
    createdAt: clock.now(),
  });
  return membership;
}

/** What insurers, members and facilities settle without the application. */
export const coverageDecisions: Record<string, Decision> = {
  propose_membership: {
    title: 'Propose, as an insurer, a plan to somebody',
    subjects: (tables) =>
      tables.insurancePlans.all().map(({ id, name, organisationId }) => ({
        id,
        label: `${tables.organisations.get(organisationId)?.legalName}, ${name}`,
      })),
    fields: { record_number: 'Number of her record' },
    decide(planId, world, { record_number }) {
      const { tables } = world;
      const { organisationId } = tables.insurancePlans.mustGet(planId);
      const patient = tables.patients.find(({ recordNumber }) => recordNumber === record_number?.trim());
      if (!patient) throw new Refusal('FIELDS_MISSING');
      beginMembership(
        world,
        { organisationId, planId, patientId: patient.id },
        { status: 'PENDING_PATIENT_CONSENT', stage: 'NEW' },
      );
      const titleKey = 'notifInsuranceMembershipProposed';
      world.notifySideOf(patient.id, { category: 'INSURANCE_MEMBERSHIP_PROPOSED', titleKey });
    },
  },
  suspend_membership: {
    title: 'Suspend a membership',
    subjects: membershipsThatAre('ACTIVE'),
    fields: { reason: 'Reason' },
    decide(id, world, { reason }) {
      const { patientId, pauses } = world.tables.insuranceMemberships.mustGet(id);
      const suspended = { status: 'SUSPENDED', stage: 'SUSPENDED', cardToken: null } as const;
      const pause = { from: world.clock.today(), until: null };
      takeStep(world, id, { ...suspended, pauses: [...pauses, pause] }, reason || null);
      world.notifySideOf(patientId, { category: 'INSURANCE_SUBSCRIPTION', titleKey: 'notifEnrollmentStage' });
    },
  },
  set_yearly_ceiling: {
    title: 'Limit what a membership pays in a year',
    subjects: membershipsThatAre('ACTIVE'),
    fields: { ...categoryField, amount: 'Dollars' },
    decide(id, { tables }, written) {
      const { ceilings } = tables.insuranceMemberships.mustGet(id);
      const ceiling = { [categoryIn(written)]: centsIn(written.amount) ?? undefined };
      tables.insuranceMemberships.update(id, { ceilings: { ...ceilings, ...ceiling } });
    },
  },
  add_insured_dependant: {
    title: 'Cover somebody who depends on a member',
    subjects: membershipsThatAre('ACTIVE'),
    fields: { name: 'Name', relationship: 'Relationship' },
    decide: (membershipId, { tables }, { name, relationship }) =>
      void tables.insuredDependants.insert({
        membershipId,
        name: name || 'Ilunga Nsimba Nathan',
        relationship: relationship || 'Enfant',
        status: 'ACTIVE',
      }),
  },
  ask_for_authorisation: {
    title: 'Ask, as a facility, whether a care will be paid',
    subjects: membershipsThatAre('ACTIVE'),
    fields: categoryField,
    decide(membershipId, world, written) {
      const { patientId } = addAuthorisation(world, membershipId, categoryIn(written), null);
      const titleKey = 'notifPreauthorizationRequested';
      world.notifySideOf(patientId, { category: 'PREAUTHORIZATION_REQUESTED', titleKey });
    },
  },
  authorise_care: {
    title: 'Approve a care beforehand',
    subjects: membershipsThatAre('ACTIVE'),
    fields: categoryField,
    decide(membershipId, world, written) {
      const { tables, clock } = world;
      const category = categoryIn(written);
      const validUntil = clock.today({ days: 30 });
      const asked = tables.priorAuthorisations.find(
        (each) =>
          each.membershipId === membershipId && each.category === category && each.status === 'PENDING',
      );
      if (asked) tables.priorAuthorisations.update(asked.id, { status: 'APPROVED', validUntil });
      else addAuthorisation(world, membershipId, category, validUntil);
      const { patientId } = tables.insuranceMemberships.mustGet(membershipId);
      const titleKey = 'notifPreauthorizationDecided';
      world.notifySideOf(patientId, { category: 'PREAUTHORIZATION_DECIDED', titleKey });
    },
  },
  file_claim: {
    title: 'Ask, as a member, for money back',
    subjects: membershipsThatAre('ACTIVE'),
    fields: { ...categoryField, description: 'For what', amount: 'Dollars' },
    decide(membershipId, world, written) {
      const { tables, clock } = world;
      const claimedMinor = centsIn(written.amount);
      if (claimedMinor === null) throw new Refusal('FIELDS_MISSING');
      tables.insuranceClaims.insert({
        membershipId,
        category: categoryIn(written),
        description: written.description || 'Consultation',
        serviceDate: clock.today(),
        claimedMinor,
        approvedMinor: null,
        status: 'submitted',
        createdAt: clock.now(),
      });
      const { patientId } = tables.insuranceMemberships.mustGet(membershipId);
      world.notifySideOf(patientId, { category: 'CLAIM_SUBMITTED', titleKey: 'notifClaimSubmitted' });
    },
  },
  decide_claim: {
    title: 'Pay a claim, or refuse it',
    subjects: (tables) =>
      tables.insuranceClaims.where(isOpen).map(({ id, membershipId, description, claimedMinor }) => {
        const member = labelOf(tables, tables.insuranceMemberships.mustGet(membershipId));
        return { id, label: `${member}, ${description}, ${(claimedMinor / 100).toFixed(2)} USD` };
      }),
    fields: { amount: 'Dollars that are approved; none refuses it' },
    decide(id, world, { amount }) {
      const { insuranceClaims, insuranceMemberships } = world.tables;
      const { membershipId, claimedMinor } = insuranceClaims.mustGet(id);
      const approvedMinor = centsIn(amount) || null;
      if ((approvedMinor ?? 0) > claimedMinor) throw new Refusal('FIELDS_MISSING');
      const granted = approvedMinor === claimedMinor ? 'approved' : 'partially_approved';
      insuranceClaims.update(id, { approvedMinor, status: approvedMinor ? granted : 'rejected' });
      const { patientId } = insuranceMemberships.mustGet(membershipId);
      world.notifySideOf(patientId, { category: 'CLAIM_DECIDED', titleKey: 'notifClaimDecided' });
    },
  },
};
