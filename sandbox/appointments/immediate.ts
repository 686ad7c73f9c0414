import { type AppointmentProcedures, answeredWithin } from '../../contract/appointments';
import { isFollowedBy } from '../care_team/follow_requests';
import { mayWork } from '../engine/at_work';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { specialties } from '../reference/specialties';
import type { Tables } from '../tables';
import type { Appointment } from './tables';

export function endUnansweredRequests(world: World): void {
  const { tables, clock } = world;
  const isOver = clock.now({ minutes: -answeredWithin });
  for (const { id, patientId } of tables.appointments.where(
    ({ immediate, status, createdAt }) => immediate && status === 'requested' && createdAt < isOver,
  )) {
    tables.appointments.update(id, { status: 'cancelled' });
    world.notifySideOf(patientId, {
      category: 'IMMEDIATE_CONSULTATION_EXPIRED',
      titleKey: 'notifImmediateExpired',
    });
  }
}

/** Tells the patient's side to come: for a consultation right now already when it is asked for, and not again. */
export function callToConsultation(world: World, { id, patientId, immediate }: Readonly<Appointment>): void {
  const isCalled =
    immediate &&
    world.tables.notifications.find(
      ({ category, payload }) => category === 'CONSULTATION_STARTING' && payload.appointment_id === id,
    );
  if (isCalled) return;
  world.notifySideOf(patientId, {
    category: 'CONSULTATION_STARTING',
    titleKey: 'notifConsultationStarting',
    priority: 'urgent',
    payload: { appointment_id: id },
  });
}

/** Verified doctors, unless they have said that they take no calls. */
const reachableDoctors = (tables: Tables) =>
  tables.professionals.where(
    ({ id, profession }) =>
      profession === 'DOCTOR' &&
      mayWork(tables, id) &&
      tables.callAvailabilities.get(id)?.isAvailable !== false,
  );

export const immediateProcedures: Implementation<
  Pick<
    AppointmentProcedures,
    'immediate_doctors' | 'request_immediate_consultation' | 'start_immediate_consultation'
  >
> = {
  immediate_doctors(_params, caller, tables) {
    const callerId = caller.mustBeSignedIn();
    const patient = tables.patients.find(({ userId }) => userId === callerId);
    return reachableDoctors(tables)
      .filter(({ id }) => id !== callerId)
      .map(({ id, specialtyCode }) => {
        const profile = tables.profiles.get(id);
        const specialty = specialties.get(specialtyCode ?? '');
        return {
          user_id: id,
          name: profile?.fullName ?? null,
          photo: profile?.photoPath ?? null,
          my_doctor: patient !== undefined && isFollowedBy(tables, patient.id, id),
          general: specialtyCode === 'GENERAL_MEDICINE',
          specialty_fr: specialty?.fr ?? null,
          specialty_en: specialty?.en ?? null,
        };
      })
      .sort((one, other) => Number(other.my_doctor) - Number(one.my_doctor));
  },

  request_immediate_consultation({ p_patient, p_doctor, p_mode, p_reason }, caller, tables, world) {
    caller.mustActFor(p_patient);
    const isReachable = reachableDoctors(tables).some(({ id }) => id === p_doctor);
    if (!isReachable) throw new Refusal('SLOT_NOT_AVAILABLE', 409);
    const now = world.clock.now();
    const { id } = tables.appointments.insert({
      patientId: p_patient,
      practitionerUserId: p_doctor,
      mode: p_mode,
      status: 'requested',
      startsAt: now,
      reason: p_reason,
      immediate: true,
      startedAt: null,
      createdAt: now,
    });
    world.notify(p_doctor, {
      category: 'IMMEDIATE_CONSULTATION_REQUEST',
      titleKey: 'notifImmediateRequest',
      priority: 'urgent',
    });
    return id;
  },

  start_immediate_consultation({ p_patient, p_mode, p_reason }, caller, tables, world) {
    caller.mustCareFor(p_patient);
    const now = world.clock.now();
    const appointment = tables.appointments.insert({
      patientId: p_patient,
      practitionerUserId: caller.mustBeSignedIn(),
      mode: p_mode,
      status: 'confirmed',
      startsAt: now,
      reason: p_reason,
      immediate: true,
      startedAt: null,
      createdAt: now,
    });
    callToConsultation(world, appointment);
    return appointment.id;
  },
};
