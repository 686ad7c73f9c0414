/*
 * Lists the staff declarations of a facility and saves new or changed ones. Both procedures first
 * demand that the caller manages the organisation. Saving trims the texts, checks them, then
 * inserts a DRAFT or updates a declaration that is still editable, writes an event and returns
 * possible duplicates. The list takes its missing papers and clinical access from the other staff
 * modules at each call.
 */
import {
  isTraining,
  type StaffDeclarationFields,
  type StaffProcedures,
  type StaffStatus,
  staffStatusesByFilter,
} from '../../../contract/facility/staff';
import { isCongolesePhone } from '../../../contract/phone';
import type { Implementation } from '../../engine/implementation';
import { drawPaperCode } from '../../engine/paper_code';
import { Refusal } from '../../engine/refusal';
import type { Tables } from '../../tables';
import { hasClinicalAccess } from './engagement';
import { mustManageDeclaration, writeStaffEvent } from './events';
import { missingPapers, papersToVerify } from './papers';
import type { StaffDeclaration } from './tables';
import { duplicatesOf, nameOf } from './who';

/** The facility can still change and send it. */
export const isEditable = (status: StaffStatus): boolean => staffStatusesByFilter.OPEN.includes(status);

/** Nobody has anything to do with it any more. */
const isOver = (status: StaffStatus): boolean => status === 'ENDED' || status === 'REJECTED';

/** Texts lose the spaces around them; everything else stays as it was sent. */
const trimmed = (fields: StaffDeclarationFields): StaffDeclarationFields =>
  Object.fromEntries(
    Object.entries(fields).map(([key, value]) => [key, typeof value === 'string' ? value.trim() : value]),
  ) as unknown as StaffDeclarationFields;

/**
 * Expects texts that are already trimmed, as names and phone are compared with the empty string.
 * Throws at the first fault and changes nothing.
 */
function mustBeSound({ departments }: Tables, organisationId: string, fields: StaffDeclarationFields): void {
  const { last_name, first_name, phone, department_id, starts_on, ends_on } = fields;
  if (last_name === '' || first_name === '') throw new Refusal('FIELDS_MISSING');
  // The phone may be left empty; only one that is filled in has to be valid.
  if (phone !== '' && !isCongolesePhone(phone)) throw new Refusal('INVALID_PHONE');
  // Compared only when both days are given; an engagement that starts and ends on the same day
  // passes.
  if (starts_on !== null && ends_on !== null && ends_on < starts_on) throw new Refusal('FIELDS_MISSING');
  // An unknown department yields undefined here, which differs from the organisation too, so it is
  // refused like another facility's department.
  if (department_id !== null && departments.get(department_id)?.organisationId !== organisationId) {
    throw new Refusal('FORBIDDEN');
  }
}

/**
 * Pads to five digits: 42 becomes DP-00042, while 123456 keeps its six digits.
 */
const referenceOf = (number: number): string => `DP-${String(number).padStart(5, '0')}`;

type RegisterProcedures = Pick<StaffProcedures, 'staff_register' | 'save_staff_declaration'>;

export const staffRegisterProcedures: Implementation<RegisterProcedures> = {
  staff_register({ p_org, p_status, p_category, p_query, p_training }, caller, tables, world) {
    caller.mustManage(p_org);
    // An empty query splits into one empty word, which every text includes, so it filters nothing.
    // With several words, each must occur somewhere in the name, reference or professional number,
    // in whatever order.
    const words = (p_query ?? '').toLowerCase().split(/\s+/);
    const isWanted = (declaration: Readonly<StaffDeclaration>) => {
      const { organisationId, status, category, inTraining, reference, professional_number } = declaration;
      const said = [nameOf(declaration), reference, professional_number].join(' ').toLowerCase();
      return (
        organisationId === p_org &&
        (p_status === null ||
          staffStatusesByFilter[p_status].includes(status) ||
          (p_status === 'PENDING' && papersToVerify(world, declaration).length > 0)) &&
        (p_category === null || category === p_category) &&
        (p_training === null || inTraining) &&
        words.every((word) => said.includes(word))
      );
    };
    // Declarations that are over sink to the end, since false counts as 0 and true as 1; within
    // both groups the French order of names decides. Their missing papers are given as 0 without
    // building a checklist.
    return tables.staffDeclarations
      .where(isWanted)
      .map((declaration) => ({
        id: declaration.id,
        name: nameOf(declaration),
        status: declaration.status,
        category: declaration.category,
        department: tables.departments.get(declaration.department_id)?.name ?? null,
        supervisor: tables.profiles.get(declaration.supervisor_user_id)?.fullName ?? null,
        ends_on: declaration.ends_on,
        missing_documents: isOver(declaration.status) ? 0 : missingPapers(world, declaration).length,
        in_training: declaration.inTraining,
        clinical_access: hasClinicalAccess(world, declaration),
      }))
      .sort(
        (one, other) =>
          Number(isOver(one.status)) - Number(isOver(other.status)) ||
          one.name.localeCompare(other.name, 'fr'),
      );
  },

  save_staff_declaration({ p_org, p_id, p }, caller, tables, world) {
    caller.mustManage(p_org);
    const fields = trimmed(p);
    // Has to follow the trimming: a name of spaces alone is empty by now and gets refused.
    mustBeSound(tables, p_org, fields);
    const userId = caller.mustBeSignedIn();
    const { staffDeclarations } = tables;
    if (p_id === null) {
      // The reference counts the declarations of all organisations together: with 41 in the table,
      // the next is DP-00042.
      const declaration = staffDeclarations.insert({
        ...fields,
        organisationId: p_org,
        reference: referenceOf(staffDeclarations.all().length + 1),
        status: 'DRAFT',
        statusNote: null,
        statusSince: world.clock.now(),
        exceptionReason: null,
        inTraining: isTraining(fields.category, fields.relation_type),
        trainingEvaluation: null,
        certificateIssuedAt: null,
        inviteCode: drawPaperCode(2),
        affiliationId: null,
      });
      writeStaffEvent(world, declaration.id, userId, 'CREATED');
      // Duplicates are only reported; the declaration has been saved by then.
      return { id: declaration.id, duplicates: duplicatesOf(tables, declaration) };
    }
    const { organisationId, status } = mustManageDeclaration(caller, world, p_id);
    // The department was checked against p_org, so the declaration must belong there too.
    // Otherwise a manager of two facilities could give one of them a department of the other.
    caller.must(organisationId === p_org);
    if (!isEditable(status)) throw new Refusal('ALREADY_DECIDED', 409);
    // Category and relation may have changed, so inTraining is worked out again. Status, reference
    // and invite code keep their values.
    const declaration = staffDeclarations.update(p_id, {
      ...fields,
      inTraining: isTraining(fields.category, fields.relation_type),
    });
    writeStaffEvent(world, p_id, userId, 'CHANGED');
    return { id: p_id, duplicates: duplicatesOf(tables, declaration) };
  },
};
