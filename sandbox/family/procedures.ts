import type { FamilyProcedures } from '../../contract/family';
import { fullAge } from '../../contract/family';
import { addYears } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { openChildRecord } from '../profile/child_record';

export const familyProcedures: Implementation<FamilyProcedures> = {
  my_represented_patients(_params, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    return tables.guardianships
      .where(({ guardianUserId }) => guardianUserId === userId)
      .flatMap((link) => {
        const patient = tables.patients.get(link.patientId);
        if (!patient) return [];
        const { hasDied = false } = patient;
        // Only a link that held, or still waited, ends with the childhood; a refused one may have been asked for again.
        const isOver = link.status !== 'REJECTED' && clock.ageOf(patient.dateOfBirth) >= fullAge;
        return {
          patient_id: patient.id,
          full_name: patient.fullName,
          date_of_birth: patient.dateOfBirth,
          relationship: link.relationship,
          // Nobody is asked for anything any more for a child who has died, such as the name of a newborn.
          status: isOver || hasDied ? 'ENDED' : link.status,
          rejection_reason: link.rejectionReason,
          // Nobody learns the number of a record before the link has been proved; later it is for the child to take over.
          record_number: link.status === 'VERIFIED' && !hasDied ? patient.recordNumber : null,
          majority_on: addYears(patient.dateOfBirth, fullAge),
        };
      });
  },

  register_minor(params, caller, tables, { clock, files }) {
    const userId = caller.mustBeSignedIn();
    const { p_full_name: fullName, p_date_of_birth: dateOfBirth, p_proof_path: proofPath } = params;
    if (tables.profiles.get(userId)?.identityStatus !== 'VERIFIED') {
      throw new Refusal('IDENTITY_VERIFICATION_REQUIRED');
    }
    if (clock.ageOf(dateOfBirth) >= fullAge) throw new Refusal('NOT_A_MINOR');
    if (fullName.trim().length < 2 || dateOfBirth > clock.latestToday()) throw new Refusal('INVALID_PROFILE');
    if (files.find('compliance-documents', proofPath)?.ownerId !== userId) {
      throw new Refusal('DOCUMENT_FILE_NOT_FOUND');
    }
    const createdAt = clock.now();
    const { id } = openChildRecord(tables, {
      fullName: fullName.trim(),
      dateOfBirth,
      sex: params.p_sex,
      createdAt,
    });
    tables.guardianships.insert({
      guardianUserId: userId,
      patientId: id,
      relationship: params.p_relationship,
      status: 'PENDING',
      rejectionReason: null,
      proofPath,
      createdAt,
    });
    return { patient_id: id };
  },

  claim_record_at_majority(params, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    const isOpen = tables.majorityClaims.find(
      (claim) => claim.userId === userId && claim.status === 'PENDING',
    );
    if (isOpen) throw new Refusal('ALREADY_PENDING', 409);
    const number = params.p_record_number.trim().toUpperCase();
    const patient = tables.patients.find(
      (each) =>
        each.recordNumber === number &&
        each.dateOfBirth === params.p_date_of_birth &&
        each.userId === null &&
        clock.ageOf(each.dateOfBirth) >= fullAge,
    );
    if (!patient) return { ok: false };
    tables.majorityClaims.insert({
      userId,
      patientId: patient.id,
      status: 'PENDING',
      reason: null,
      createdAt: clock.now(),
    });
    return { ok: true };
  },

  child_care_overview({ p_patient }, caller, tables) {
    caller.mustActFor(p_patient);
    const nameOf = (userId: string) => tables.profiles.get(userId)?.fullName ?? null;
    return {
      team: tables.careRelations
        .where(({ patientId, endedAt }) => patientId === p_patient && endedAt === null)
        .map(({ userId, role }) => ({ name: nameOf(userId), care_role: role })),
      requests: tables.followRequests
        .where(({ patientId }) => patientId === p_patient)
        .map(({ id, doctorUserId, status, reason }) => ({
          id,
          doctor_name: nameOf(doctorUserId),
          status,
          reason,
        })),
    };
  },
};
