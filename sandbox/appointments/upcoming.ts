import { type AppointmentProcedures, closesAfter, opensBefore } from '../../contract/appointments';
import type { Clock } from '../engine/clock';
import type { Implementation } from '../engine/implementation';
import { aboutRepresented } from '../permissions/represented';

export const isOpenNow = (startsAt: string, clock: Clock): boolean =>
  startsAt <= clock.now({ minutes: opensBefore }) && startsAt > clock.now({ minutes: -closesAfter });

/** The teleconsultations that both sides have agreed on. */
export const upcomingProcedures: Implementation<Pick<AppointmentProcedures, 'my_upcoming_consultations'>> = {
  my_upcoming_consultations(_params, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    return tables.appointments
      .where(
        ({ mode, status, startsAt, startedAt, patientId, practitionerUserId }) =>
          mode !== 'IN_PERSON' &&
          status === 'confirmed' &&
          (startedAt !== null || startsAt > clock.now({ minutes: -closesAfter })) &&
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
          // The doctor reads the child's name beside it.
          reason: isDoctor ? reason : aboutRepresented(tables, patientId, reason ?? '') || null,
          can_start: isOpenNow(startsAt, clock),
          started: startedAt !== null,
          i_am_doctor: isDoctor,
        };
      });
  },
};
