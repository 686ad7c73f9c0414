import type { CoverageConsoleProcedures } from '../../contract/coverage/console';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { mustInsureFor } from './organisations';

export const complaintProcedures: Implementation<
  Pick<CoverageConsoleProcedures, 'insurer_complaints' | 'answer_coverage_complaint'>
> = {
  insurer_complaints({ p_org }, caller, tables) {
    mustInsureFor(caller, tables, p_org);
    return tables.coverageComplaints
      .all()
      .reverse()
      .flatMap(({ id, membershipId, subject, status, createdAt, message, answer }) => {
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
      });
  },

  answer_coverage_complaint({ p_complaint, p_answer, p_close }, caller, tables, world) {
    const { membershipId, status } = tables.coverageComplaints.mustGet(p_complaint);
    const { organisationId, patientId } = tables.insuranceMemberships.mustGet(membershipId);
    mustInsureFor(caller, tables, organisationId);
    if (status !== 'OPEN' && status !== 'IN_PROGRESS') throw new Refusal('ALREADY_DECIDED');
    const answer = p_answer.trim();
    if (answer.length < 2) throw new Refusal('FIELDS_MISSING');
    const closed = { status: 'ANSWERED', closedAt: world.clock.now() } as const;
    tables.coverageComplaints.update(p_complaint, {
      answer,
      ...(p_close ? closed : { status: 'IN_PROGRESS' }),
    });
    world.notifySideOf(patientId, { category: 'COVERAGE_COMPLAINT', titleKey: 'notifComplaintAnswered' });
    return null;
  },
};
