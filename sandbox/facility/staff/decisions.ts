/*
 * Carries a staff declaration from being handed in to its end, through reviews, suspensions, moves
 * and closed traineeships. Each path passes mustManageDeclaration and checks the present status
 * before it writes, and a request that already took effect can be answered without a second write.
 * After the update come the event and the messages. Whatever can change a person's access finishes
 * with keepAccessCurrent, which reads the stored declaration and so has to run after the update.
 */
import {
  type StaffStatus,
  staffStatusesByFilter,
  undecidedStaffStatuses,
} from '../../../contract/facility/staff';
import {
  type MissingStaffField,
  type StaffAction,
  type StaffDecision,
  type StaffDeclarationProcedures,
  shortestException,
} from '../../../contract/facility/staff_declarations';
import { shortestText } from '../../../contract/written_texts';
import type { Caller } from '../../engine/caller';
import type { Implementation } from '../../engine/implementation';
import { Refusal } from '../../engine/refusal';
import type { World } from '../../engine/world';
import { supervisorsOf } from '../services';
import { keepAccessCurrent, linkColleague } from './engagement';
import { mustManageDeclaration, tellManagers, tellPerson, writeStaffEvent } from './events';
import { missingPapers } from './papers';
import { isEditable } from './register';
import type { StaffDeclaration } from './tables';

type Declaration = Readonly<StaffDeclaration>;

/**
 * Gives the missing fields in the order of the list below. The last five apply to people in
 * training alone: a null supervisor yields only supervisor_user_id, and one who is not among the
 * facility's supervisors yields only supervisor_not_in_staff, so the two never come together.
 */
function missingFields(world: World, declaration: Declaration): MissingStaffField[] {
  const { category, inTraining, organisationId, supervisor_user_id: supervisorId } = declaration;
  const isSupervisor = supervisorsOf(world, organisationId).some(({ user_id }) => user_id === supervisorId);
  const wanted: [field: MissingStaffField, isMissing: boolean][] = [
    ['category_other', category === 'OTHER' && declaration.category_other === ''],
    ['specialty', category === 'SPECIALIST' && declaration.specialty === ''],
    ['department_id', inTraining && declaration.department_id === null],
    ['ends_on', inTraining && declaration.ends_on === null],
    ['supervisor_user_id', inTraining && supervisorId === null],
    ['supervisor_not_in_staff', inTraining && supervisorId !== null && !isSupervisor],
    ['training_institution', inTraining && declaration.training_institution === ''],
  ];
  return wanted.flatMap(([field, isMissing]) => (isMissing ? field : []));
}

/** Where a declaration can come from into a status that somebody decides. */
const ways: Record<StaffDecision | 'SUSPENDED' | 'REACTIVATED' | 'ENDED', readonly StaffStatus[]> = {
  UNDER_REVIEW: ['SUBMITTED'],
  APPROVED: staffStatusesByFilter.PENDING,
  INFO_REQUESTED: staffStatusesByFilter.PENDING,
  REJECTED: staffStatusesByFilter.PENDING,
  SUSPENDED: ['APPROVED'],
  REACTIVATED: ['SUSPENDED'],
  ENDED: [...undecidedStaffStatuses, 'APPROVED', 'SUSPENDED'],
};

/**
 * Serves both decide_staff_declaration and set_staff_status. The action says what was done and
 * picks the allowed starting statuses; the status is what gets stored.
 */
function settle(
  caller: Caller,
  world: World,
  declarationId: string,
  action: keyof typeof ways,
  note: string,
) {
  const before = mustManageDeclaration(caller, world, declarationId);
  // A reactivated declaration is stored as APPROVED again, while the event keeps the action
  // REACTIVATED.
  const status = action === 'REACTIVATED' ? 'APPROVED' : action;
  // A blank note turns into null here, so the comparison below sees the same form as the stored
  // note.
  const statusNote = note.trim() || null;
  // A repeat is looked for only once the starting status does not fit. SUSPENDED sent twice with
  // the same reason finds SUSPENDED, which is not in ['APPROVED'], and returns quietly; with
  // another reason it gets the 409.
  if (!ways[action].includes(before.status)) {
    // The first answer was lost on its way.
    if (before.status === status && before.statusNote === statusNote) return;
    throw new Refusal('ALREADY_DECIDED', 409);
  }
  const userId = caller.mustBeSignedIn();
  const statusSince = world.clock.now();
  const after = world.tables.staffDeclarations.update(declarationId, { status, statusNote, statusSince });
  writeStaffEvent(world, declarationId, userId, action, statusNote);
  // The test is on the action, since a reactivation also ends in APPROVED and must not add a
  // second ASSIGNMENT. keepAccessCurrent takes an assignment row as the sign that the declaration
  // was approved once.
  if (action === 'APPROVED') {
    const { department_id: departmentId, ends_on: endsOn } = after;
    const assignment = { declarationId, kind: 'ASSIGNMENT', departmentId, endsOn, note: null } as const;
    world.tables.staffAssignments.insert({ ...assignment, userId, at: statusSince });
  }
  // Has to come before keepAccessCurrent, which returns early when nobody is linked and would then
  // leave the colleague's affiliation open.
  if (action === 'ENDED') linkColleague(world, after);
  if (action !== 'UNDER_REVIEW') {
    tellManagers(world, after, 'notifStaffDeclarationDecided', userId);
    // Read again, because linkColleague may have stored an affiliationId since the update above,
    // and tellPerson finds the person through it.
    tellPerson(world, world.tables.staffDeclarations.mustGet(declarationId));
  }
  keepAccessCurrent(world, declarationId);
}

/**
 * Spaces around the text do not count, and null is treated as an empty reason.
 */
function mustHaveReason(note: string | null): void {
  if ((note ?? '').trim().length < shortestText) throw new Refusal('REASON_REQUIRED');
}

type DecidingProcedures = Pick<
  StaffDeclarationProcedures,
  | 'submit_staff_declaration'
  | 'decide_staff_declaration'
  | 'set_staff_status'
  | 'move_staff'
  | 'close_traineeship'
>;

export const staffDecisionProcedures: Implementation<DecidingProcedures> = {
  // Gaps come back as lists in the answer so that the form can show them; only a status that can
  // no longer be edited is refused with an error.
  submit_staff_declaration({ p_declaration, p_exception_reason }, caller, tables, world) {
    const declaration = mustManageDeclaration(caller, world, p_declaration);
    const accepted = { ok: true, missing_fields: null, missing_documents: null };
    if (declaration.status === 'SUBMITTED') return accepted;
    if (!isEditable(declaration.status)) throw new Refusal('ALREADY_DECIDED', 409);
    const fields = missingFields(world, declaration);
    const papers = missingPapers(world, declaration);
    const reason = p_exception_reason?.trim() ?? '';
    // A reason counts only while papers are missing and when it is long enough. It excuses papers,
    // never fields: one empty field and a good reason still give ok false.
    const isException = papers.length > 0 && reason.length >= shortestException;
    if (fields.length > 0 || (papers.length > 0 && !isException)) {
      // Only a DRAFT becomes INCOMPLETE; another editable status stays as it is.
      if (declaration.status === 'DRAFT') {
        tables.staffDeclarations.update(p_declaration, { status: 'INCOMPLETE' });
      }
      const missing_documents = papers.map(({ label_fr, label_en }) => ({ label_fr, label_en }));
      return { ok: false, missing_fields: fields, missing_documents };
    }
    const userId = caller.mustBeSignedIn();
    // The note of an earlier decision is cleared, and a reason sent although no paper is missing
    // is not kept.
    const after = tables.staffDeclarations.update(p_declaration, {
      status: 'SUBMITTED',
      statusNote: null,
      statusSince: world.clock.now(),
      exceptionReason: isException ? reason : null,
    });
    const action: StaffAction = isException ? 'SUBMITTED_WITH_EXCEPTION' : 'SUBMITTED';
    writeStaffEvent(world, p_declaration, userId, action, isException ? reason : null);
    const news = isException ? 'notifStaffException' : 'notifStaffDeclarationSubmitted';
    tellManagers(world, after, news, userId);
    return accepted;
  },

  decide_staff_declaration({ p_declaration, p_decision, p_note }, caller, _tables, world) {
    if (p_decision === 'REJECTED' || p_decision === 'INFO_REQUESTED') mustHaveReason(p_note);
    settle(caller, world, p_declaration, p_decision, p_note ?? '');
    return null;
  },

  set_staff_status({ p_declaration, p_status, p_reason }, caller, _tables, world) {
    mustHaveReason(p_reason);
    // APPROVED means a reactivation here, which ways allows from SUSPENDED only. Passed on as it
    // is, it would approve a pending declaration by this route.
    settle(caller, world, p_declaration, p_status === 'APPROVED' ? 'REACTIVATED' : p_status, p_reason);
    return null;
  },

  move_staff({ p_declaration, p }, caller, tables, world) {
    const before = mustManageDeclaration(caller, world, p_declaration);
    if (before.status !== 'APPROVED') throw new Refusal('ALREADY_DECIDED', 409);
    // All three entries are built before one is picked, so function_title must be a string for
    // every kind of move.
    const changes = {
      TRANSFER: { department_id: p.department_id },
      FUNCTION_CHANGE: { function_title: p.function_title.trim() },
      RENEWAL: { ends_on: p.ends_on },
    }[p.kind];
    // Whoever is there to learn leaves one day; everybody else may stay without an end.
    const isOpenEnded = p.kind === 'RENEWAL' && !before.inTraining;
    // A renewal with an empty end is accepted for somebody not in training and removes the end. An
    // empty department or a blank title is refused for everybody.
    if (!isOpenEnded && Object.values(changes).some((value) => !value)) throw new Refusal('FIELDS_MISSING');
    // A transfer stays within the facility that holds the declaration.
    if (changes.department_id) {
      caller.must(tables.departments.get(changes.department_id)?.organisationId === before.organisationId);
    }
    if (changes.ends_on && changes.ends_on < (before.starts_on ?? '')) throw new Refusal('FIELDS_MISSING');
    const isSame = Object.entries(changes).every(
      ([key, value]) => before[key as keyof Declaration] === value,
    );
    // Sent again, because the first answer was lost.
    if (isSame) return null;
    const after = tables.staffDeclarations.update(p_declaration, changes);
    const userId = caller.mustBeSignedIn();
    // Department and end are taken from the updated row whatever the kind, so each assignment
    // shows the whole situation after the move. The title 'Cadre' and the note 'dès avril' are
    // kept as 'Cadre : dès avril'.
    tables.staffAssignments.insert({
      declarationId: p_declaration,
      kind: p.kind,
      departmentId: after.department_id,
      endsOn: after.ends_on,
      note: [changes.function_title, p.note.trim()].filter(Boolean).join(' : ') || null,
      userId,
      at: world.clock.now(),
    });
    writeStaffEvent(world, p_declaration, userId, 'MOVED', p.note);
    tellPerson(world, after);
    keepAccessCurrent(world, p_declaration);
    return null;
  },

  close_traineeship({ p_declaration, p_evaluation, p_certificate }, caller, tables, world) {
    const before = mustManageDeclaration(caller, world, p_declaration);
    const trainingEvaluation = p_evaluation.trim() || null;
    const isClosed = before.status === 'ENDED' && before.trainingEvaluation === trainingEvaluation;
    if (before.inTraining && isClosed) return null;
    if (!before.inTraining || !['APPROVED', 'SUSPENDED'].includes(before.status)) {
      throw new Refusal('ALREADY_DECIDED', 409);
    }
    // A certificate says that the whole period was served.
    if (p_certificate && (before.ends_on ?? '') > world.clock.latestToday()) throw new Refusal('NOT_ALLOWED');
    // Taken once, so that the status and the certificate bear the same moment.
    const now = world.clock.now();
    const after = tables.staffDeclarations.update(p_declaration, {
      status: 'ENDED',
      statusNote: null,
      statusSince: now,
      trainingEvaluation,
      certificateIssuedAt: p_certificate ? now : null,
    });
    const userId = caller.mustBeSignedIn();
    writeStaffEvent(world, p_declaration, userId, 'TRAINEESHIP_CLOSED', trainingEvaluation);
    tellManagers(world, after, 'notifStaffDeclarationDecided', userId);
    tellPerson(world, after);
    keepAccessCurrent(world, p_declaration);
    return null;
  },
};
