import type { CoverageConsoleProcedures } from '../../contract/coverage/console';
import { isAwaitedMembership } from '../../contract/coverage/memberships';
import { shortestText } from '../../contract/written_texts';
import { putFirst } from '../../src/core/state/put_first';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { takeStep } from './memberships';
import { isInsurer, mustInsureFor } from './organisations';

export const consoleProcedures: Implementation<
  Pick<CoverageConsoleProcedures, 'my_coverage_orgs' | 'insurer_enrollment_board' | 'set_enrollment_stage'>
> = {
  my_coverage_orgs(_params, caller, tables) {
    caller.mustBeSignedIn();
    return tables.organisations
      .where(({ id, status }) => status === 'VERIFIED' && caller.manages(id))
      .map((organisation) => ({
        id: organisation.id,
        name: organisation.legalName,
        kind: isInsurer(organisation) ? 'INSURER' : 'PROVIDER',
      }));
  },

  insurer_enrollment_board({ p_org }, caller, tables) {
    mustInsureFor(caller, tables, p_org);
    const newestFirst = tables.insuranceMemberships
      .where(({ organisationId }) => organisationId === p_org)
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
    return putFirst(newestFirst, ({ status }) => isAwaitedMembership(status)).map(
      ({ id, patientId, planId, memberNumber, stage, createdAt }) => ({
        member_id: id,
        beneficiary: tables.patients.mustGet(patientId).fullName,
        member_number: memberNumber,
        stage,
        offer: tables.insurancePlans.get(planId)?.name ?? null,
        created_at: createdAt,
        last_note:
          tables.enrolmentEvents.where(({ membershipId }) => membershipId === id).at(-1)?.note ?? null,
      }),
    );
  },

  set_enrollment_stage({ p_member, p_stage, p_note }, caller, tables, world) {
    const { organisationId, patientId, status, stage } = tables.insuranceMemberships.mustGet(p_member);
    mustInsureFor(caller, tables, organisationId);
    // Whoever is a member, was refused or has withdrawn stays where she is.
    if (!isAwaitedMembership(status)) throw new Refusal('ALREADY_DECIDED');
    if (p_stage === 'DOCUMENTS_REQUESTED' && (p_note ?? '').trim().length < shortestText)
      throw new Refusal('REASON_REQUIRED');
    if (stage === p_stage && p_note === null) return null;
    takeStep(world, p_member, { status, stage: p_stage }, p_note);
    world.notifySideOf(patientId, { category: 'INSURANCE_SUBSCRIPTION', titleKey: 'notifEnrollmentStage' });
    return null;
  },
};
