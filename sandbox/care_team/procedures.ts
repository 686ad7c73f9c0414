import type { CareTeamProcedures } from '../../contract/care_team';
import type { Implementation } from '../engine/implementation';
import { specialties } from '../reference/specialties';
import type { Tables } from '../tables';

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
};

const ownRecord = (userId: string, tables: Tables) =>
  tables.patients.find((patient) => patient.userId === userId);
