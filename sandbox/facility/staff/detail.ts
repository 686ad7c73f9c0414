/*
 * Turns stored declarations into the answers that the client reads: one in full, with its papers,
 * assignments and events, and the short list of a person's own. Ids of people and departments are
 * replaced by names, and statuses of papers and engagements are worked out at the time of reading.
 * Nothing is written here. What only a manager needs, such as the invite code, depends on the
 * result of mayManage.
 */
import type { StaffDeclarationProcedures } from '../../../contract/facility/staff_declarations';
import type { Implementation } from '../../engine/implementation';
import { engagementStatus, hasClinicalAccess, isOpen, linkedUserOf } from './engagement';
import { mayManage } from './events';
import { checklistOf, papersOf, stateOf } from './papers';
import { duplicatesOf, suggestedUserOf } from './who';

type ReadingProcedures = Pick<
  StaffDeclarationProcedures,
  'staff_declaration_detail' | 'my_staff_declarations'
>;

/**
 * A number, so that two of them can be subtracted in a sort: 1 for an engagement waiting for an
 * answer, 0 for the rest.
 */
const isAsked = ({ affiliation_status }: { affiliation_status: string | null }): number =>
  Number(affiliation_status === 'PENDING');

export const staffReadingProcedures: Implementation<ReadingProcedures> = {
  staff_declaration_detail({ p_declaration }, caller, tables, world) {
    const declaration = tables.staffDeclarations.mustGet(p_declaration);
    // Taken apart so that affiliationId stays out of the answer. Columns that are not named here
    // or in the next destructuring go out through the spread of fields, so a new column of the
    // table reaches the client unless it is picked out.
    const { id, organisationId, status, affiliationId: _, ...known } = declaration;
    const linkedUserId = linkedUserOf(tables, declaration);
    const canManage = mayManage(caller, world, declaration);
    caller.must(canManage || linkedUserId === caller.userId);

    // Gives null without an id and also when the profile is not found, so a vanished account
    // leaves an entry without a name and does not break the answer.
    const person = (userId: string | null) => tables.profiles.get(userId)?.fullName ?? null;
    const department = (departmentId: string | null) => tables.departments.get(departmentId)?.name ?? null;
    const isOfDeclaration = (row: { declarationId: string }) => row.declarationId === id;
    // An invite code and a suggested profile make sense only while the declaration is open and
    // nobody is linked. An engagement that was declined counts as no link, so both come back after
    // a refusal.
    const isAwaited = canManage && linkedUserId === null && isOpen(declaration);
    const suggestedId = isAwaited ? suggestedUserOf(tables, declaration) : null;
    const {
      reference,
      statusNote,
      statusSince: __,
      exceptionReason,
      inTraining,
      trainingEvaluation,
      certificateIssuedAt,
      inviteCode,
      ...fields
    } = known;
    // The spread comes first, so the keys written out below win over columns of the same name. The
    // columns picked out above return here under the contract's spelling, for example inTraining
    // as in_training.
    return {
      ...fields,
      id,
      org_id: organisationId,
      status,
      can_manage: canManage,
      clinical_access: hasClinicalAccess(world, declaration),
      reference,
      organization: tables.organisations.get(organisationId)?.legalName ?? '',
      department: department(fields.department_id),
      supervisor: person(fields.supervisor_user_id),
      training_evaluation: trainingEvaluation,
      certificate_issued_at: certificateIssuedAt,
      in_training: inTraining,
      status_note: statusNote,
      exception_reason: exceptionReason,
      linked_name: person(linkedUserId),
      qualification_verified: tables.professionals.get(linkedUserId)?.status === 'VERIFIED',
      affiliation_status: engagementStatus(tables, declaration),
      invite_code: isAwaited ? inviteCode : null,
      suggested_profile: suggestedId ? { user_id: suggestedId, name: person(suggestedId) ?? '' } : null,
      // Who else works there is none of her business.
      duplicates: canManage ? duplicatesOf(tables, declaration) : [],
      checklist: checklistOf(world, declaration),
      documents: papersOf(world, id).map((paper) => ({
        id: paper.id,
        label: paper.label,
        reference: paper.reference,
        status: stateOf(world, paper),
        uploaded_at: paper.uploadedAt,
        uploaded_by: person(paper.uploadedByUserId),
        reviewed_by: person(paper.reviewedByUserId),
        review_note: paper.reviewNote,
        file_path: paper.filePath,
      })),
      assignments: tables.staffAssignments.where(isOfDeclaration).map(({ at, kind, ...move }) => ({
        at,
        kind,
        department: department(move.departmentId),
        ends_on: move.endsOn,
        note: move.note,
        by: person(move.userId),
      })),
      events: tables.staffEvents
        .where(isOfDeclaration)
        .map(({ at, action, note, userId }) => ({ at, action, note, by: person(userId) })),
    };
  },

  // Finds the declarations through the linked affiliation, so one that she declined drops out of
  // her list. With CONFIRMED, PENDING and null in the table, the sort gives PENDING, CONFIRMED,
  // null: the rest keep their order.
  my_staff_declarations(_params, caller, tables) {
    // The comparison below needs a real id, because linkedUserOf gives null for a declaration
    // without a link.
    const userId = caller.mustBeSignedIn();
    return (
      tables.staffDeclarations
        .where((declaration) => linkedUserOf(tables, declaration) === userId)
        .map((declaration) => ({
          id: declaration.id,
          organization: tables.organisations.get(declaration.organisationId)?.legalName ?? '',
          status: declaration.status,
          category: declaration.category,
          department: tables.departments.get(declaration.department_id)?.name ?? null,
          starts_on: declaration.starts_on,
          ends_on: declaration.ends_on,
          affiliation_status: engagementStatus(tables, declaration),
        }))
        // What waits for her answer comes first.
        .sort((one, other) => isAsked(other) - isAsked(one))
    );
  },
};
