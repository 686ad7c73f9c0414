import type { ConsultationProcedures } from '../../contract/care_team';
import type { Implementation } from '../engine/implementation';
import { specialties } from '../reference/specialties';
import type { Tables } from '../tables';

/** How long before the start both sides may join, and how long after it somebody may still begin. */
const opensBefore = { minutes: 60 };
const closesAfter = { minutes: -120 };

export const consultationProcedures: Implementation<ConsultationProcedures> = {
  my_upcoming_consultations(_params, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    return tables.appointments
      .where(
        ({ mode, status, startsAt, startedAt, patientId, practitionerUserId }) =>
          mode !== 'IN_PERSON' &&
          status === 'confirmed' &&
          (startedAt !== null || startsAt > clock.now(closesAfter)) &&
          (practitionerUserId === userId || caller.actsFor(patientId)),
      )
      .sort((one, other) => one.startsAt.localeCompare(other.startsAt))
      .map(({ id, mode, startsAt, reason, startedAt, patientId, practitionerUserId }) => {
        const isDoctor = practitionerUserId === userId;
        const other = isDoctor ? tables.patients.get(patientId) : tables.profiles.get(practitionerUserId);
        return {
          id,
          mode,
          other: other?.fullName ?? null,
          starts_at: startsAt,
          reason,
          can_start: startsAt <= clock.now(opensBefore) && startsAt > clock.now(closesAfter),
          started: startedAt !== null,
          i_am_doctor: isDoctor,
        };
      });
  },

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
