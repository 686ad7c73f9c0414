import type { CareTeamProcedures } from '../../contract/care_team';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { specialties } from '../reference/specialties';
import type { Tables } from '../tables';
import { searchDirectory } from './directory';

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
    caller.mustBeSignedIn();
    const { p_limit: limit, p_offset: offset } = params;
    const found = searchDirectory(tables, world, params);
    return { items: found.slice(offset, offset + limit), total: found.length };
  },

  request_child_doctor_follow(params, caller, tables, world) {
    const { p_patient: patientId, p_doctor: doctorUserId } = params;
    caller.mustActFor(patientId);
    const doctor = tables.professionals.mustGet(doctorUserId);
    caller.must(doctor.profession === 'DOCTOR' && doctor.status === 'VERIFIED');
    const isTheirs = (each: { patientId: string }) => each.patientId === patientId;
    const exists =
      tables.followRequests.find(
        (each) => isTheirs(each) && each.doctorUserId === doctorUserId && each.status === 'PENDING',
      ) ??
      tables.careRelations.find((each) => isTheirs(each) && each.userId === doctorUserId && !each.endedAt);
    if (exists) throw new Refusal('ALREADY_EXISTS', 409);
    tables.followRequests.insert({
      patientId,
      doctorUserId,
      kind: params.p_kind,
      status: 'PENDING',
      message: params.p_message,
      reason: null,
      createdAt: world.clock.now(),
    });
    world.notify(doctorUserId, { category: 'FOLLOW_REQUEST', titleKey: 'notifFollowRequest' });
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
};

const ownRecord = (userId: string, tables: Tables) =>
  tables.patients.find((patient) => patient.userId === userId);
