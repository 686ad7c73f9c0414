import type { CoverageConsoleProcedures } from '../../contract/coverage/console';
import { shortestText } from '../../contract/written_texts';
import { putFirst } from '../../src/core/state/put_first';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { mustInsureFor } from './organisations';

/** How long a member may still answer. */
const timeToAnswer = { days: -7 };

/** Ends complaints that were answered some days ago: nobody else would. */
export function closeAnsweredComplaints({ tables, clock }: World): void {
  const latest = clock.now(timeToAnswer);
  for (const { id } of tables.coverageComplaints.where(
    ({ status, answeredAt }) => status === 'IN_PROGRESS' && answeredAt !== undefined && answeredAt < latest,
  ))
    tables.coverageComplaints.update(id, { status: 'ANSWERED', closedAt: clock.now() });
}

export const complaintProcedures: Implementation<
  Pick<CoverageConsoleProcedures, 'insurer_complaints' | 'answer_coverage_complaint'>
> = {
  insurer_complaints({ p_org }, caller, tables) {
    mustInsureFor(caller, tables, p_org);
    const newestFirst = [...tables.coverageComplaints.all()].reverse();
    // Those without an answer wait for one.
    return putFirst(newestFirst, ({ answer }) => answer === null).flatMap(
      ({ id, membershipId, subject, status, createdAt, message, answer }) => {
        const { organisationId, patientId, memberNumber } = tables.insuranceMemberships.mustGet(membershipId);
        if (organisationId !== p_org) return [];
        return {
          id,
          subject,
          status,
          member_number: memberNumber,
          by: tables.patients.mustGet(patientId).fullName,
          created_at: createdAt,
          message,
          answer,
        };
      },
    );
  },

  answer_coverage_complaint({ p_complaint, p_answer, p_close }, caller, tables, world) {
    const { membershipId, status } = tables.coverageComplaints.mustGet(p_complaint);
    const { organisationId, patientId } = tables.insuranceMemberships.mustGet(membershipId);
    mustInsureFor(caller, tables, organisationId);
    if (status !== 'OPEN' && status !== 'IN_PROGRESS') throw new Refusal('ALREADY_DECIDED');
    const answer = p_answer.trim();
    if (answer.length < shortestText) throw new Refusal('FIELDS_MISSING');
    const now = world.clock.now();
    const closed = { status: 'ANSWERED', closedAt: now } as const;
    tables.coverageComplaints.update(p_complaint, {
      answer,
      answeredAt: now,
      ...(p_close ? closed : { status: 'IN_PROGRESS' }),
    });
    world.notifySideOf(patientId, { category: 'COVERAGE_COMPLAINT', titleKey: 'notifComplaintAnswered' });
    return null;
  },
};
