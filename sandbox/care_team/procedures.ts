import type { CareTeamProcedures } from '../../contract/care_team';
import { putFirst } from '../../src/core/state/put_first';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { zoneLabel } from '../geo/zones';
import { specialties } from '../reference/specialties';
import type { Tables } from '../tables';
import { searchDirectory } from './directory';
import { answerFollowRequest, askToFollow, privateStatusOf, startFollowing } from './follow_requests';
import { proposeGeneralDoctor } from './general_doctor';

export const careTeamProcedures: Implementation<CareTeamProcedures> = {
  my_care_doctors(_params, caller, tables) {
    const patient = ownRecord(caller.mustBeSignedIn(), tables);
    return tables.careRelations
      .where(({ patientId, endedAt }) => patientId === patient?.id && endedAt === null)
      .flatMap(({ userId, role }) => {
        const doctor = tables.professionals.get(userId);
        if (doctor?.profession !== 'DOCTOR') return [];
        const specialty = specialties.get(doctor.specialtyCode ?? '');
        const workplace = tables.affiliations.find(
          (affiliation) => affiliation.userId === userId && affiliation.status === 'CONFIRMED',
        );
        return {
          member_user_id: userId,
          full_name: tables.profiles.get(userId)?.fullName ?? null,
          care_role: role,
          specialty_fr: specialty?.fr ?? null,
          specialty_en: specialty?.en ?? null,
          photo_path: tables.profiles.get(userId)?.photoPath ?? null,
          organization: tables.organisations.get(workplace?.organisationId)?.legalName ?? null,
        };
      });
  },

  my_general_doctor_status(_params, caller, tables) {
    const patient = ownRecord(caller.mustBeSignedIn(), tables);
    const isTheirs = ({ patientId }: { patientId: string }) => patientId === patient?.id;
    return {
      patient: patient !== undefined,
      active: tables.careRelations
        .where(isTheirs)
        .some(({ role, endedAt }) => role === 'GENERAL_DOCTOR' && endedAt === null),
      pending: tables.followRequests
        .where(isTheirs)
        .some(({ kind, status }) => kind === 'GENERAL' && status === 'PENDING'),
    };
  },

  professional_directory: (params, caller, tables, world) => {
    const userId = caller.mustBeSignedIn();
    const { p_limit: limit, p_offset: offset } = params;
    // Nobody is her own doctor.
    const found = searchDirectory(tables, world, params).filter((row) => row.user_id !== userId);
    return { items: found.slice(offset, offset + limit), total: found.length };
  },

  request_child_doctor_follow(params, caller, _tables, world) {
    const { p_patient: patientId, p_doctor: doctorUserId, p_kind: kind, p_message: message } = params;
    caller.mustActFor(patientId);
    askToFollow(world, { patientId, doctorUserId, kind, message });
    return null;
  },

  my_follow_requests(_params, caller, tables, world) {
    const patient = ownRecord(caller.mustBeSignedIn(), tables);
    return tables.followRequests
      .where(({ patientId }) => patientId === patient?.id)
      .reverse()
      .map((request) => {
        const doctor = tables.profiles.get(request.doctorUserId);
        const privateStatus = privateStatusOf(request, world);
        return {
          id: request.id,
          doctor_name: doctor?.fullName ?? null,
          doctor_photo: doctor?.photoPath ?? null,
          kind: request.kind,
          status: request.status,
          private_status: privateStatus,
          private_relationship_id: privateStatus && request.id,
          reason: request.reason,
        };
      });
  },

  request_doctor_follow({ p_doctor: doctorUserId, p_kind: kind, p_message: message }, caller, tables, world) {
    const patientId = mustHaveRecord(caller, tables).id;
    askToFollow(world, { patientId, doctorUserId, kind, message });
    return null;
  },

  cancel_doctor_follow({ p_request }, caller, { followRequests }) {
    const { patientId, status } = followRequests.mustGet(p_request);
    caller.mustActFor(patientId);
    if (status === 'CANCELLED') return null;
    caller.must(status === 'PENDING');
    followRequests.update(p_request, { status: 'CANCELLED' });
    return null;
  },

  propose_general_doctor(_params, caller, tables) {
    const proposal = proposeGeneralDoctor(tables, mustHaveRecord(caller, tables));
    if (typeof proposal === 'string') return { status: proposal, assignment_id: null };
    return { status: proposal.status, assignment_id: proposal.id };
  },

  respond_general_doctor({ p_assignment, p_accept }, caller, tables, world) {
    const { patientId, doctorUserId, status } = tables.generalDoctorProposals.mustGet(p_assignment);
    caller.mustActFor(patientId);
    const answer = p_accept ? 'ACCEPTED' : 'DECLINED';
    if (status === answer) return null;
    caller.must(status === 'PROPOSED');
    tables.generalDoctorProposals.update(p_assignment, { status: answer });
    if (p_accept) startFollowing(world, patientId, doctorUserId, 'GENERAL');
    return null;
  },

  incoming_follow_requests(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const requests = tables.followRequests.where(({ doctorUserId }) => doctorUserId === userId).reverse();
    return putFirst(requests, ({ status }) => status === 'PENDING').map(
      ({ id, patientId, kind, status, message, referredByUserId, reason }) => {
        const patient = tables.patients.mustGet(patientId);
        return {
          id,
          patient_name: patient.fullName,
          patient_photo: tables.profiles.get(patient.userId)?.photoPath ?? null,
          birth_year: Number(patient.dateOfBirth.slice(0, 4)),
          zone: zoneLabel(patient.zoneCode),
          kind,
          status,
          message,
          referred_by: tables.profiles.get(referredByUserId)?.fullName ?? null,
          reason,
        };
      },
    );
  },

  respond_doctor_follow({ p_request, p_accept, p_reason }, caller, tables, world) {
    const request = tables.followRequests.mustGet(p_request);
    caller.must(request.doctorUserId === caller.userId);
    if (request.status === (p_accept ? 'ACCEPTED' : 'DECLINED')) return null;
    if (request.status !== 'PENDING') throw new Refusal('ALREADY_DECIDED', 409);
    if (p_accept) caller.must(caller.isVerifiedProfessional());
    answerFollowRequest(world, request, p_accept, p_reason);
    return null;
  },

  refer_to_specialist(params, caller, tables, world) {
    const { p_patient: patientId, p_specialist: doctorUserId, p_mission: message } = params;
    caller.mustCareFor(patientId);
    // Asked again by somebody whom the first answer didn't reach.
    const isSent = tables.followRequests.find(
      (request) =>
        request.patientId === patientId &&
        request.doctorUserId === doctorUserId &&
        request.referredByUserId === caller.userId &&
        request.status === 'PENDING' &&
        request.message === message,
    );
    if (isSent) return null;
    askToFollow(world, { patientId, doctorUserId, kind: 'SPECIALIST', message }, caller.userId);
    world.notifySideOf(patientId, {
      category: 'FOLLOW_REQUEST_ANSWERED',
      titleKey: 'notifReferredToSpecialist',
    });
    return null;
  },
};

const ownRecord = (userId: string, tables: Tables) =>
  tables.patients.find((patient) => patient.userId === userId);

function mustHaveRecord(caller: Caller, tables: Tables) {
  const patient = ownRecord(caller.mustBeSignedIn(), tables);
  if (!patient) throw new Refusal('FORBIDDEN');
  return patient;
}
