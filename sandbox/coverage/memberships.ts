import { randomBytes, randomInt } from 'node:crypto';
import {
  isAwaitedMembership,
  type MembershipProcedures,
  type MembershipTables,
} from '../../contract/coverage/memberships';
import { planCurrency } from '../../contract/coverage/plans';
import { notifyManagers } from '../account/managers';
import { addDays, addYears } from '../engine/days';
import type { Implementation, Views } from '../engine/implementation';
import { plainCode } from '../engine/paper_code';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { ownRecord } from '../permissions/own_record';
import type { Tables } from '../tables';
import { mustInsureFor } from './organisations';
import { offeredBy } from './plans';
import type { Membership } from './tables';

type Step = Pick<Membership, 'status' | 'stage'> & Partial<Omit<Membership, 'id'>>;

/** Each step says what counts and how far the organisation has got, and is remembered. */
export function takeStep({ tables, clock }: World, id: string, step: Step, note: string | null = null): void {
  tables.insuranceMemberships.update(id, step);
  tables.enrolmentEvents.insert({ membershipId: id, stage: step.stage, note, at: clock.now() });
}

type Asked = Pick<Membership, 'organisationId' | 'planId' | 'patientId'> &
  Partial<Pick<Membership, 'memberNumber' | 'isExisting' | 'form'>>;

function drawMemberNumber({ insuranceMemberships }: Tables): string {
  let drawn: string;
  do drawn = String(randomInt(10_000_000, 100_000_000));
  while (insuranceMemberships.find(({ memberNumber }) => memberNumber === drawn));
  return drawn;
}

/** Whether somebody is the member herself. */
const isMember = ({ patients }: Tables, userId: string | null, patientId: string): boolean =>
  userId !== null && patients.get(patientId)?.userId === userId;

/** Begins a membership that somebody has yet to agree to. */
export function beginMembership(world: World, asked: Asked, step: Step): Readonly<Membership> {
  const { tables, clock } = world;
  const membership = tables.insuranceMemberships.insert({
    memberNumber: drawMemberNumber(tables),
    isExisting: false,
    form: null,
    ...asked,
    ...step,
    policyNumber: null,
    startDate: null,
    paidFrom: null,
    endDate: null,
    pauses: [],
    cardToken: null,
    ceilings: {},
    createdAt: clock.now(),
  });
  takeStep(world, membership.id, step);
  return membership;
}

const asRequested: Step = { status: 'PENDING_ACTIVATION', stage: 'NEW' };

/** Whoever was refused or has left may ask again. */
const isRunning = ({ status }: Membership) => status === 'ACTIVE' || isAwaitedMembership(status);

const subscriptionRequest = {
  category: 'INSURANCE_SUBSCRIPTION',
  titleKey: 'notifInsuranceSubscriptionRequest',
} as const;

/** The step that the membership waits for; null when it has been taken already, and its answer alone was lost. */
function awaited(membership: Membership, from: Membership['status'], to: Membership['status']) {
  if (membership.status === to) return null;
  if (membership.status !== from) throw new Refusal('ALREADY_DECIDED');
  return membership;
}

/** How long a membership runs before it has to be activated again. */
const lastDay = (today: string): string => addDays(addYears(today, 1), -1);

/** Whoever was suspended or whose time had run out comes back: she is a member from her first day on, and waits no more. */
function comeBack({ endDate, pauses }: Membership, today: string): Partial<Membership> {
  const hasEnded = endDate !== null && endDate < today;
  const over = pauses.map((pause) => ({ ...pause, until: pause.until ?? today }));
  return {
    pauses: hasEnded ? [...over, { from: addDays(endDate, 1), until: today }] : over,
    endDate: hasEnded ? lastDay(today) : endDate,
  };
}

/** Ends memberships whose last day is over; the organisation can activate them again. */
export function endMemberships(world: World): void {
  const { tables, clock } = world;
  const today = clock.today();
  for (const { id, patientId } of tables.insuranceMemberships.where(
    ({ status, endDate }) => status === 'ACTIVE' && endDate !== null && endDate < today,
  )) {
    takeStep(world, id, { status: 'EXPIRED', stage: 'EXPIRED', cardToken: null });
    world.notifySideOf(patientId, { category: 'INSURANCE_SUBSCRIPTION', titleKey: 'notifEnrollmentStage' });
  }
}

export const membershipProcedures: Implementation<MembershipProcedures> = {
  subscribe_insurance_offer_form({ p_offer, p_form }, caller, tables, world) {
    const { id: patientId } = ownRecord(caller, tables);
    const plan = tables.insurancePlans.get(p_offer);
    const organisation = tables.organisations.get(plan?.organisationId);
    if (!plan?.active || organisation?.status !== 'VERIFIED')
      return { ok: false, reason: 'PLAN_NOT_AVAILABLE' };
    const running = tables.insuranceMemberships.find(
      (each) => each.patientId === patientId && each.planId === p_offer && isRunning(each),
    );
    if (running) return { ok: false, reason: 'ALREADY_SUBSCRIBED' };
    const { organisationId } = plan;
    const asked = { organisationId, planId: p_offer, patientId, form: p_form };
    const { memberNumber } = beginMembership(world, asked, asRequested);
    notifyManagers(world, organisationId, subscriptionRequest);
    return { ok: true, member_number: memberNumber };
  },

  link_existing_insurance({ p_org, p_member_number }, caller, tables, world) {
    const { id: patientId } = ownRecord(caller, tables);
    const { type, status } = tables.organisations.mustGet(p_org);
    if (status !== 'VERIFIED' || (type !== 'INSURANCE' && type !== 'MUTUAL'))
      return { ok: false, reason: 'PLAN_NOT_AVAILABLE' };
    const running = tables.insuranceMemberships.find(
      (each) => each.patientId === patientId && each.organisationId === p_org && isRunning(each),
    );
    if (running) return { ok: false, reason: 'ALREADY_SUBSCRIBED' };
    const typed = plainCode(p_member_number);
    const known = tables.knownInsuranceMembers.find(
      (each) => each.organisationId === p_org && plainCode(each.memberNumber) === typed,
    );
    const memberNumber = known?.memberNumber ?? p_member_number.trim();
    // Without a plan her card would be active, and cover nothing; the cheapest promises nobody too much.
    const planId = known?.planId ?? offeredBy(tables, p_org)[0]?.id ?? null;
    const asked = { organisationId: p_org, planId, patientId, memberNumber, isExisting: true };
    beginMembership(world, asked, asRequested);
    notifyManagers(world, p_org, subscriptionRequest);
    return { ok: true };
  },

  cancel_insurance_subscription({ p_member }, caller, tables, world) {
    const membership = tables.insuranceMemberships.mustGet(p_member);
    caller.mustActFor(membership.patientId);
    if (awaited(membership, 'PENDING_ACTIVATION', 'CANCELLED'))
      takeStep(world, p_member, { status: 'CANCELLED', stage: 'EXPIRED' });
    return null;
  },

  respond_insured_membership({ p_member, p_accept }, caller, tables, world) {
    const membership = tables.insuranceMemberships.mustGet(p_member);
    caller.mustActFor(membership.patientId);
    const answered: Step = p_accept
      ? { status: 'PENDING_ACTIVATION', stage: 'AWAITING_PAYMENT' }
      : { status: 'DECLINED', stage: 'REFUSED' };
    if (!awaited(membership, 'PENDING_PATIENT_CONSENT', answered.status)) return null;
    takeStep(world, p_member, answered);
    if (p_accept) notifyManagers(world, membership.organisationId, subscriptionRequest);
    return null;
  },

  insurer_enrollments({ p_org }, caller, tables) {
    caller.mustManage(p_org);
    caller.must(tables.organisations.mustGet(p_org).status === 'VERIFIED');
    // Whoever is answered keeps her place: the next one would come to lie under the same finger.
    return tables.insuranceMemberships
      .where(({ organisationId }) => organisationId === p_org)
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt))
      .map(({ id, patientId, planId, memberNumber, isExisting, form, status }) => {
        const { fullName, recordNumber } = tables.patients.mustGet(patientId);
        return {
          insured_member_id: id,
          patient_name: fullName,
          offer_name: tables.insurancePlans.get(planId)?.name ?? null,
          member_number: memberNumber,
          record_number: recordNumber,
          existing_member: isExisting,
          enrollment_form: form,
          status,
        };
      });
  },

  activate_insured_member({ p_member, p_accept, p_note = null }, caller, tables, world) {
    const { clock } = world;
    const membership = tables.insuranceMemberships.mustGet(p_member);
    mustInsureFor(caller, tables, membership.organisationId);
    if (membership.status === 'PENDING_PATIENT_CONSENT') throw new Refusal('MEMBER_CONSENT_MISSING');
    const { patientId, planId, isExisting, status } = membership;
    const hasEnded = status === 'ACTIVE' && (membership.endDate ?? clock.today()) < clock.today();
    const isBack = p_accept && (status === 'SUSPENDED' || status === 'EXPIRED' || hasEnded);
    if (!isBack && !awaited(membership, 'PENDING_ACTIVATION', p_accept ? 'ACTIVE' : 'DECLINED')) return null;
    const category = 'INSURANCE_SUBSCRIPTION';
    if (!p_accept) {
      takeStep(world, p_member, { status: 'DECLINED', stage: 'REFUSED' }, p_note);
      world.notifySideOf(patientId, { category, titleKey: 'notifInsuranceDeclined' });
      return null;
    }
    const waitingDays = isExisting ? 0 : (tables.insurancePlans.get(planId)?.waitingDays ?? 0);
    const today = clock.today();
    const paidFrom = clock.today({ days: waitingDays });
    const began = {
      policyNumber: `CT-${membership.memberNumber}`,
      startDate: today,
      paidFrom,
      endDate: lastDay(today),
    };
    // Her card is valid from today on, and says nothing of it.
    const waits =
      isBack || waitingDays === 0
        ? null
        : `Soins pris en charge à partir du ${paidFrom.split('-').reverse().join('/')}`;
    takeStep(
      world,
      p_member,
      {
        status: 'ACTIVE',
        stage: 'ACTIVE',
        ...(isBack ? comeBack(membership, today) : began),
        cardToken: randomBytes(24).toString('base64url'),
      },
      p_note ?? waits,
    );
    world.notifySideOf(patientId, { category, titleKey: 'notifInsuranceActivated' });
    return null;
  },
};

export const membershipViews: Views<MembershipTables> = {
  insured_members: ({ userId }, tables) =>
    tables.insuranceMemberships
      .where(({ patientId }) => isMember(tables, userId, patientId))
      .map((membership) => ({
        id: membership.id,
        member_number: membership.memberNumber,
        relationship: 'SELF',
        status: membership.status,
        start_date: membership.startDate,
        created_at: membership.createdAt,
        insurance_policies: () => ({
          policy_number: membership.policyNumber,
          holder_label: tables.patients.mustGet(membership.patientId).fullName,
          organizations: () => ({
            legal_name: tables.organisations.mustGet(membership.organisationId).legalName,
          }),
        }),
      })),

  claims: ({ userId }, tables) =>
    tables.insuranceClaims
      .where(({ membershipId }) =>
        isMember(tables, userId, tables.insuranceMemberships.mustGet(membershipId).patientId),
      )
      .map((claim) => ({
        id: claim.id,
        category: claim.category,
        description: claim.description,
        service_date: claim.serviceDate,
        amount_claimed_minor: claim.claimedMinor,
        approved_amount_minor: claim.approvedMinor,
        currency: planCurrency,
        status: claim.status,
        created_at: claim.createdAt,
      })),
};
